/*
 * These tests run Files against two temporary folders, one as the asset root and one as the
 * writable path. They cover which copy of a file wins the lookup, how soon a change is seen, and
 * which paths may be changed. Files keeps its folders in static state, so the fixture sets them
 * before each test and clears them afterwards. One test swaps the root folder for a zip package
 * and expects the same answers from it.
 */
#include "engine/storage/Files.h"

#include "engine/core/Log.h"
#include "tests/TemporaryFolder.h"

#include <zip.h>

using namespace engine;

namespace {

/// The same folders as in the running game.
struct FilesTest : testing::Test {
    FilesTest()
    {
        Files::setAssetRoot(root.path());
        Files::setWritablePath(writable.path());
        // The writable path must be set before this line, which builds a search path from it. It
        // ends with a slash, as the name is appended directly.
        Files::setSearchPaths({"config", "lua", Files::writablePath() + "Resources"});
        log::capture([](log::Level, const std::string&) {});
    }
    ~FilesTest() override
    {
        log::capture(nullptr);
        // The state is shared by the whole process, so later tests would otherwise search folders
        // that are already deleted.
        Files::setSearchPaths({});
        Files::setWritablePath("");
        Files::setAssetRoot("");
    }

    TemporaryFolder root;
    TemporaryFolder writable;
};

TEST_F(FilesTest, ADownloadedFileReplacesTheShippedOneAtOnce)
{
    EXPECT_FALSE(Files::exists("lua/main.lua"));
    // A stamp of 0 stands for a missing file, so a caller can compare stamps without asking first
    // whether the file exists.
    EXPECT_EQ(Files::stamp("lua/main.lua"), 0u);

    root.write("lua/main.lua", "shipped");
    const auto shipped = Files::stamp("lua/main.lua");
    EXPECT_EQ(Files::readText("lua/main.lua"), "shipped");
    EXPECT_NE(shipped, 0u);
    EXPECT_EQ(Files::stamp("lua/main.lua"), shipped);

    // A leftover ".new" file from an interrupted write must neither block the next write nor end
    // up in its result.
    writable.write("Resources/lua/main.lua.new", "what a process had written when it was killed");
    EXPECT_TRUE(Files::write("Resources/lua/main.lua", std::string_view("loaded")));
    EXPECT_EQ(Files::readText("lua/main.lua"), "loaded");
    EXPECT_EQ(Files::path("lua/main.lua"), Files::writablePath() + "Resources/lua/main.lua");
    const auto loaded = Files::stamp("lua/main.lua");
    EXPECT_NE(loaded, shipped);

    // With the same length as the old one, and written within the same second.
    EXPECT_TRUE(Files::write("Resources/lua/main.lua", std::string_view("LOADED")));
    // Size and a time in whole seconds would be equal here, so the stamp has to depend on
    // something finer.
    EXPECT_NE(Files::stamp("lua/main.lua"), loaded);

    EXPECT_TRUE(Files::removeFolder("Resources"));
    EXPECT_EQ(Files::readText("lua/main.lua"), "shipped");
    // Once the loaded copy is gone, the shipped file gives its earlier stamp again, so a stamp
    // belongs to the file and not to the moment of asking.
    EXPECT_EQ(Files::stamp("lua/main.lua"), shipped);
}

TEST_F(FilesTest, SearchPathsAreUsedInOrderAndTheRootLast)
{
    // The same name is added in reverse order of priority: root, then lua, then config. Each new
    // copy must hide the one before, although the name has just been looked up.
    root.write("a.txt", "root");
    EXPECT_EQ(Files::readText("a.txt"), "root");
    root.write("lua/a.txt", "lua");
    EXPECT_EQ(Files::readText("a.txt"), "lua");
    root.write("config/a.txt", "config");
    EXPECT_EQ(Files::readText("a.txt"), "config");
    EXPECT_EQ(Files::readText(root.path("a.txt")), "root") << "an absolute path is used as it is";

    root.write("empty", "");
    EXPECT_TRUE(Files::exists("empty"));
    EXPECT_FALSE(Files::exists("config")) << "a folder isn't a file";
    EXPECT_FALSE(Files::exists(""));
    EXPECT_TRUE(Files::readBytes("nowhere").empty());
}

TEST_F(FilesTest, NewFilesInAListedSearchPathAreFoundAtOnce)
{
    root.write("lua/old/a.txt", "old");
    // Setting the paths again makes Files start afresh, so that each round below begins from the
    // same state.
    const auto list = [] { Files::setSearchPaths({"config", "lua"}); };
    list();
    EXPECT_TRUE(Files::exists("old/a.txt") && Files::exists("./old/a.txt"));
    // The three names cover a folder that was there when the paths were set, a folder that appears
    // later, and the search path itself. Each is asked for while missing, so a remembered "no"
    // would fail the second check.
    for (const std::string name : {"old/b.txt", "new/b.txt", "b.txt"}) {
        list();
        EXPECT_FALSE(Files::exists(name));
        root.write("lua/" + name, "new");
        EXPECT_TRUE(Files::exists(name)) << name;
    }

    root.write("other/c.txt", "new");
    list();
    std::filesystem::remove_all(root.path("lua"));
    // The whole search path is replaced by another folder of the same name, so watching only the
    // old folder isn't enough.
    std::filesystem::rename(root.path("other"), root.path("lua"));
    EXPECT_TRUE(Files::exists("c.txt"));
}

TEST_F(FilesTest, OnlyFilesBelowTheWritablePathAreChanged)
{
    const std::string outside = root.write("victim/file", "untouched");
    // Both temporary folders need the same parent for this path to lead from one into the other.
    const std::string around = "../" + std::filesystem::path(root.path()).filename().string() + "/victim";
    // The names try an absolute path, a relative one with "..", one that begins with the writable
    // path but leaves it again, and one that ends above it.
    for (const std::string& name : {outside, around + "/file", Files::writablePath() + around + "/file", std::string("a/../..")}) {
        EXPECT_FALSE(Files::write(name, std::string_view("changed"))) << name;
        EXPECT_FALSE(Files::remove(name)) << name;
    }
    EXPECT_FALSE(Files::removeFolder(around));
    EXPECT_FALSE(Files::makeFolder(root.path("new")));
    EXPECT_EQ(Files::readText(outside), "untouched");

    EXPECT_FALSE(Files::removeFolder("a/..")) << "the writable path itself stays";
    EXPECT_TRUE(std::filesystem::exists(writable.path()));
}

TEST_F(FilesTest, HavingNothingToDoCountsAsSuccess)
{
    EXPECT_TRUE(Files::makeFolder("a/b/c"));
    EXPECT_TRUE(Files::makeFolder(Files::writablePath() + "a/b/c"));
    EXPECT_TRUE(Files::write("a/b/file", std::string_view("x")));
    EXPECT_TRUE(Files::remove("a/b/file"));
    EXPECT_TRUE(Files::remove("a/b/file"));
    EXPECT_TRUE(Files::removeFolder("a"));
    EXPECT_TRUE(Files::removeFolder("a"));
    EXPECT_TRUE(Files::write("a", std::string_view("file")));
    // The line before made "a" a file, so the folder that "a/b" needs can't be created.
    EXPECT_FALSE(Files::write("a/b", std::string_view("below a file"))) << "a failure is reported";
}

TEST_F(FilesTest, AssetsInAnInstalledPackageAreReadLikeFiles)
{
    const std::string package = root.path("game.apk");
    int error = 0;
    zip_t* archive = zip_open(package.c_str(), ZIP_CREATE, &error);
    ASSERT_TRUE(archive);
    for (const char* name : {"assets/config/config.plist", "assets/lua/main.lua", "classes.dex"}) {
        // Each entry contains its own name, so the text that is read shows which entry was found.
        // The zip source only points to the name, which must stay alive until zip_close; string
        // literals do.
        zip_file_add(archive, name, zip_source_buffer(archive, name, strlen(name), 0), 0);
    }
    ASSERT_EQ(zip_close(archive), 0);

    Files::setAssetRoot(package);
    EXPECT_EQ(Files::readText("config.plist"), "assets/config/config.plist") << "through a search path";
    EXPECT_EQ(Files::readText("lua/main.lua"), "assets/lua/main.lua");
    EXPECT_EQ(Files::path("lua/main.lua"), "") << "no other library can open it";
    EXPECT_NE(Files::stamp("lua/main.lua"), 0u);
    // Only entries below "assets/" are visible, and the names are given without that prefix.
    EXPECT_FALSE(Files::exists("classes.dex"));

    Files::write("Resources/lua/main.lua", std::string_view("loaded"));
    EXPECT_EQ(Files::readText("lua/main.lua"), "loaded");
}

TEST(Sha256, MatchesAKnownValue) { EXPECT_EQ(sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad"); }

}  // namespace
