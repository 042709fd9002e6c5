/*
 * These tests save preferences, close or kill the process that holds them, and check what the next
 * opening finds. Preferences keeps an SQLite file with a write-ahead log, and beside it a slate, a
 * single page for counts that flushCounts saves without touching the log. Several tests damage
 * these files byte by byte, fill the disk or make a rename fail, to see that values survive and
 * that a bad file is set aside. Preferences is static, so each test closes it first and has its
 * own folder.
 */
#include "engine/storage/Preferences.h"

#include "engine/core/Callback.h"
#include "engine/core/Log.h"
#include "engine/storage/Files.h"
#include "engine/storage/Sqlite.h"
#include "tests/FullDisk.h"
#include "tests/RealTime.h"
#include "tests/TemporaryFolder.h"

#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/wait.h>

using namespace engine;

// The one path to which nothing can be renamed. It stays refused until a test clears it.
static std::string refusedTarget;

/// Replaces the system's function, and fails when a test wants it.
extern "C" int rename(const char* from, const char* to) noexcept
{
    if (to == refusedTarget) return errno = EACCES, -1;
    // Calling rename here would call this function again without end, so the work goes to
    // renameat, which does the same for paths relative to the working directory.
    return renameat(AT_FDCWD, from, AT_FDCWD, to);
}

namespace {

struct PreferencesTest : testing::Test {
    PreferencesTest()
    {
        // Values of an earlier test may still be open. They have to be closed while the old path
        // is set, before the new folder takes over.
        Preferences::close();
        Files::setWritablePath(folder.path());
        // Lines are counted rather than shown, as some tests limit how often a problem is logged.
        log::capture([this](log::Level, const std::string&) { ++lines; });
    }
    ~PreferencesTest() override
    {
        Preferences::close();
        Files::setWritablePath("");
        log::capture(nullptr);
    }

    // Closing is enough to act as a restart, since the next access opens the file again.
    static void restart() { Preferences::close(); }

    static void killAfter(const Callback<void()>& deeds)  ///< runs them in another process
    {
        // An SQLite connection must not be carried across a fork, so the file is closed first and
        // the child opens its own.
        Preferences::close();
        const pid_t child = fork();
        if (child == 0) {
            deeds();
            // SIGKILL can't be caught, so no destructor or exit handler gets the chance to save
            // anything. What the parent reads later was saved by the deeds themselves.
            kill(getpid(), SIGKILL);
        }
        int status = 0;
        waitpid(child, &status, 0);
        // If the child had ended in another way, such as a normal exit, the test would prove
        // nothing about a kill.
        ASSERT_TRUE(WIFSIGNALED(status));
    }

    TemporaryFolder folder;
    int lines = 0;
};

TEST_F(PreferencesTest, KeepValuesAndTypesAfterARestart)
{
    Preferences::setInt("int", -5);
    Preferences::setFloat("float", 0.1f);
    Preferences::setBool("off", false);
    // The length of 8 is given because the text contains a zero byte: four single bytes and an
    // emoji of four.
    Preferences::setText("text", std::string("a\0b \xF0\x9F\x90\x89", 8));
    Preferences::setInt("gone", 1);
    Preferences::setInt("", 1);
    Preferences::flush();
    // The flush before has already saved this key, so removing it must delete it from the file and
    // not just drop a pending change.
    Preferences::remove("gone");
    Preferences::remove("never there");
    restart();

    EXPECT_EQ(Preferences::getInt("int"), -5);
    EXPECT_EQ(Preferences::getFloat("float"), 0.1f);
    EXPECT_EQ(Preferences::getText("float"), "0.1");
    EXPECT_EQ(Preferences::getText("off"), "false");
    EXPECT_EQ(Preferences::getText("text"), std::string("a\0b \xF0\x9F\x90\x89", 8));
    EXPECT_FALSE(Preferences::has("gone"));
    EXPECT_FALSE(Preferences::has(""));
    EXPECT_TRUE(Preferences::has("off"));
    EXPECT_FALSE(Preferences::getBool("off", true)) << "a saved false isn't a missing key";
    EXPECT_TRUE(Preferences::getBool("missing", true));
}

TEST_F(PreferencesTest, CanBeReadWithAnotherTypeThanWasWritten)
{
    Preferences::setText("local.save.kcoin", "12E+10");
    // Reading a number stops at the first character that doesn't belong to an integer, so "12E+10"
    // gives 12 and not the fallback 7. The text itself stays as it was written.
    EXPECT_EQ(Preferences::getInt("local.save.kcoin", 7), 12);
    EXPECT_EQ(Preferences::getText("local.save.kcoin"), "12E+10");
    Preferences::setInt("local.save.kcoin", 30);
    EXPECT_EQ(Preferences::getText("local.save.kcoin"), "30");
    EXPECT_TRUE(Preferences::getBool("local.save.kcoin"));
}

TEST_F(PreferencesTest, DeleteAllKeysWithAPrefix)
{
    for (const char* key : {"save.mode", "save.mode.daily.1", "save.mode.daily.2", "save.mode.daily", "save.moon"})
        Preferences::setInt(key, 1);
    Preferences::flush();
    // The dot at the end matters: "save.mode" is shorter than the prefix and "save.moon" differs
    // from it, so both stay, while the keys that begin with "save.mode." go.
    Preferences::removePrefix("save.mode.");
    // The first round asks the running process, the second one the file after a restart.
    for (int round = 0; round < 2; ++round, restart()) {
        EXPECT_FALSE(Preferences::has("save.mode.daily"));
        EXPECT_FALSE(Preferences::has("save.mode.daily.2"));
        EXPECT_TRUE(Preferences::has("save.mode"));
        EXPECT_TRUE(Preferences::has("save.moon"));
    }
}

TEST_F(PreferencesTest, AKillAfterFlushLosesNothing)
{
    killAfter([] {
        Preferences::setInt("wood", 12);
        Preferences::flush();
        Preferences::setInt("wood", 13);
        Preferences::flush();
    });
    EXPECT_EQ(Preferences::getInt("wood"), 13);
}

TEST_F(PreferencesTest, CountsAreSavedAtOnceAndIgnoredOnceTheyAreInTheFile)
{
    // Saves a number and a text through flushCounts alone. For 2 these are wood = 2 and coins =
    // "2E+0".
    const auto count = [](int wood) {
        Preferences::setInt("wood", wood);
        Preferences::setText("coins", toText(wood) + "E+0");
        Preferences::flushCounts();
    };
    // Checks the saved values and closes again, so that the parent doesn't hold the file while the
    // next child works.
    const auto expect = [](int wood, std::string_view coins, std::string_view report) {
        EXPECT_EQ(Preferences::getInt("wood", -1), wood);
        EXPECT_EQ(Preferences::getText("coins"), coins);
        EXPECT_EQ(Preferences::getText("report"), report);
        Preferences::close();
    };
    // Turns the count into a report and removes it, then saves with a full flush. An older count
    // on the slate must not bring wood back after this.
    const auto report = [] {
        Preferences::setText("report", Preferences::getText("wood"));
        Preferences::remove("wood");
        Preferences::flush();
    };
    killAfter([&] { count(1), count(2); });
    expect(2, "2E+0", "");
    killAfter([&] { count(3); });  // continues with what the last process had saved
    killAfter(report);
    expect(-1, "3E+0", "3");
    // The report takes over the 4 and removes wood in a full flush. The coins are removed
    // afterwards and saved with flushCounts only, so a removal has to survive that way too.
    killAfter([&] { count(4), report(), Preferences::remove("coins"), Preferences::flushCounts(); });
    expect(-1, "", "4");
    // The report of 5000 characters is longer than the slate's 4096 bytes, yet flushCounts must
    // still save it together with the counts.
    killAfter([&] { count(5), Preferences::setText("report", std::string(5000, 'x')), Preferences::flushCounts(); });
    expect(5, "5E+0", std::string(5000, 'x'));
    killAfter([&] { count(6), Preferences::setInt("keys", 1), Preferences::flushCounts(); });
    expect(6, "6E+0", std::string(5000, 'x'));

    // Older versions write the file, but don't know the counts beside it.
    for (const auto& [change, wood] :
         {std::pair{"REPLACE INTO preferences VALUES('wood', 0, 50)", 50}, {"DELETE FROM preferences WHERE key = 'wood'", -1}}) {
        // The file now says 7 and the slate 8. The change below is made by a separate connection,
        // after which the slate is out of date: the expected value is 50 or the fallback -1, never
        // 8.
        killAfter([&] { Preferences::setInt("wood", 7), Preferences::flush(), count(8); });
        EXPECT_TRUE(sqlite::run(sqlite::open(folder.path("preferences.db").c_str(), SQLITE_OPEN_READWRITE).get(), change));
        EXPECT_EQ(Preferences::getInt("wood", -1), wood);
    }
}

TEST_F(PreferencesTest, CountsOverwriteASinglePageWhoseDamageAffectsNothingElse)
{
    const auto bytes = [this](const char* name) { return std::filesystem::file_size(folder.path(name)); };
    Preferences::setInt("wood", 1);
    Preferences::flush();
    // The size of the log after one full flush. The 498 counts that follow must leave it
    // unchanged.
    const auto log = bytes("preferences.db-wal");
    for (int wood = 2; wood < 500; ++wood) {
        Preferences::setInt("wood", wood);
        Preferences::flushCounts();
    }
    EXPECT_EQ(bytes("preferences.db-wal"), log);
    EXPECT_EQ(bytes("preferences.db-slate"), 4096u);
    restart();
    EXPECT_EQ(Preferences::getInt("wood"), 499);
    restart();

    std::string page = Files::readText(folder.path("preferences.db-slate"));
    // The page now says 999 instead of 499. It has to be rejected as a whole, which leaves the 1
    // from the last full flush.
    page[page.find("499")] = '9';
    folder.write("preferences.db-slate", page);
    EXPECT_EQ(Preferences::getInt("wood"), 1);
    Preferences::setInt("wood", 2);
    Preferences::flushCounts();
    Preferences::flushToDisk();
    // The main file is read directly, without SQLite and the log, to prove that the values have
    // arrived there.
    EXPECT_THAT(Files::readText(folder.path("preferences.db")), testing::HasSubstr("wood"));
    // Without the slate, the 2 can only come from the database.
    std::filesystem::remove(folder.path("preferences.db-slate"));
    restart();
    EXPECT_EQ(Preferences::getInt("wood"), 2) << "flushing to the disk includes the counts";
}

TEST_F(PreferencesTest, AnHourOfWritesKeepsTheLogSmall)
{
    int count = 0;
    const auto write = [&count] {
        Preferences::setInt("local.save.stage.count", ++count);
        Preferences::flush();
    };
    while (count < 5000) write();

    // Another thread copies a long log to the file while the game continues. Anything written at that moment has to wait.
    const auto isInFile = [this] { return Files::readText(folder.path("preferences.db")).find("stage.count") != std::string::npos; };
    // Each failed look writes once more, so the copying has to succeed while the game goes on
    // saving.
    EXPECT_TRUE(waitUntil([&] { return isInFile() || (write(), false); }));

    Preferences::flushToDisk();
    EXPECT_LT(std::filesystem::file_size(folder.path("preferences.db")), 100'000u);
    // Flushing to the disk also empties the log, so the main file is complete on its own.
    EXPECT_EQ(std::filesystem::file_size(folder.path("preferences.db-wal")), 0u);
}

TEST_F(PreferencesTest, SurviveAFullDiskInTheSameFile)
{
    // The disk fills up either while the file is already open, or before it is opened for the
    // first time after a restart.
    for (const bool fullAtStart : {false, true}) {
        Preferences::setInt("wood", 4);
        Preferences::setInt("stone", 1);
        Preferences::flush();
        if (fullAtStart) restart();
        int wood = 0;
        {
            const FullDisk full;
            wood = Preferences::getInt("wood");
            Preferences::setInt("stone", 5);
            // This can't be saved while the disk is full. The value has to stay in memory until
            // the restart below, when there is space again.
            Preferences::flush();
        }
        EXPECT_EQ(wood, 4) << fullAtStart;
        restart();
        EXPECT_EQ(Preferences::getInt("wood"), 4) << fullAtStart;
        EXPECT_EQ(Preferences::getInt("stone"), 5) << fullAtStart;
        // A full disk isn't damage, so the file must stay in use.
        EXPECT_FALSE(Files::exists(folder.path("preferences.db.damaged")));
    }
}

TEST_F(PreferencesTest, DamageThatLooksLikeAFullDiskIsSetAside)
{
    Preferences::setInt("wood", 4);
    // Closing brings everything into the main file, whose bytes can then be changed directly.
    restart();
    std::string content = Files::readText(folder.path("preferences.db"));
    content[content.find("TABLE preferences") + 6] = 'q';  // so the table must be created again,
    content[52] = 0x72;                                    // after a page with an impossible number
    folder.write("preferences.db", content);

    Preferences::setInt("stone", 5);
    restart();
    EXPECT_EQ(Preferences::getInt("stone"), 5);
    // The damaged file is kept byte for byte, not repaired or emptied.
    EXPECT_EQ(Files::readText(folder.path("preferences.db.damaged")), content);
}

TEST_F(PreferencesTest, AMoveThatFailsHalfwayLosesNothingAndRestoresNothingOld)
{
    // Replacing a file takes two renames: the old one to ".damaged" and the new one to the real
    // name. Each round refuses one of them.
    for (const char* target : {"preferences.db.damaged", "preferences.db"}) {
        SCOPED_TRACE(target);
        for (const char* key : {"wood", "coins"}) Preferences::setInt(key, 4);
        restart();
        std::string content = Files::readText(folder.path("preferences.db"));
        content[18] = 9;  // the version that is needed for writing
        folder.write("preferences.db", content);

        lines = 0;
        refusedTarget = folder.path(target);
        // The file that can't be replaced still contains the coins. Reading it again must not
        // bring them back.
        Preferences::remove("coins");
        // The second round shows that another save after the failure neither loses values nor logs
        // the problem again.
        for (const int stone : {5, 6}) {
            Preferences::setInt("stone", stone);
            Preferences::flush();
            EXPECT_EQ(Preferences::getInt("wood"), 4);
            EXPECT_FALSE(Preferences::has("coins"));
        }
        EXPECT_LE(lines, 2) << "it is logged once";
        restart();
        EXPECT_EQ(Preferences::getInt("wood"), 4) << "while the file still can't be replaced";
        restart();
        // From here on the rename works, so the next save can finish the move.
        refusedTarget.clear();
        EXPECT_EQ(Preferences::getInt("wood"), 4);
        Preferences::setInt("stone", 7);
        restart();
        EXPECT_EQ(Preferences::getInt("stone"), 7) << "it is saved again";
        // The new file has been moved to the real name, so nothing is left under the interim one.
        EXPECT_FALSE(Files::exists(folder.path("preferences.db.new")));
    }
}

TEST_F(PreferencesTest, BeingKilledDuringAMoveLosesNothing)
{
    Preferences::setInt("wood", 4);
    restart();
    // This is the state between the two renames: the real name is free and the data is only in the
    // ".new" file, which has to be picked up from there.
    std::filesystem::rename(folder.path("preferences.db"), folder.path("preferences.db.new"));
    EXPECT_EQ(Preferences::getInt("wood"), 4);
}

TEST_F(PreferencesTest, MoveToANewFileWhenTheirsCanNoLongerBeWritten)
{
    Preferences::setInt("wood", 4);
    restart();
    std::string content = Files::readText(folder.path("preferences.db"));
    // SQLite still opens a file whose write version is too high, but only for reading. The old
    // values can therefore be copied to a new file.
    content[18] = 9;  // the version that is needed for writing
    folder.write("preferences.db", content);

    Preferences::setInt("stone", 5);
    restart();
    EXPECT_EQ(Preferences::getInt("wood"), 4);
    EXPECT_EQ(Preferences::getInt("stone"), 5);
}

TEST_F(PreferencesTest, ADamagedFileIsSetAside)
{
    folder.write("preferences.db",
                 "this is no such file, and it is longer than the header of one, which has a hundred bytes in all ......");
    EXPECT_EQ(Preferences::getInt("wood", 3), 3);
    Preferences::setInt("wood", 4);
    restart();
    EXPECT_EQ(Preferences::getInt("wood", 3), 4);
    // The one line is for the damage. Starting again with the new file has nothing to report.
    EXPECT_EQ(lines, 1);
    EXPECT_TRUE(std::filesystem::exists(folder.path("preferences.db.damaged")));
}

// Without the fixture there is no folder, so this test closes and clears the path itself. The
// values live in memory, where flush keeps them and close drops them.
TEST(Preferences, WithoutAWritablePathLastUntilTheProcessEnds)
{
    Preferences::close();
    Files::setWritablePath("");
    Preferences::setInt("a", 1);
    Preferences::flush();
    EXPECT_EQ(Preferences::getInt("a"), 1);
    Preferences::close();
    EXPECT_FALSE(Preferences::has("a"));
}

}  // namespace
