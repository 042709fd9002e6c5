/*
 * Runs the content update without its screen against packs that the tests publish, spoil or sign
 * themselves, and compares the fault, the installed files and the requested archives. begin starts
 * a run on a fresh scene and end waits for its outcome; update does both, while retry starts again
 * on the same scene. What one run leaves for the next is on the disk: installed files, the record
 * of versions and unfinished downloads. fetched returns the requests since its last call, so some
 * tests call it just to drop the earlier ones.
 */
#include "app/SoundDB.h"
#include "app/Texts.h"
#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/script/ScriptEngine.h"
#include "engine/storage/PropertyList.h"
#include "tests/ContentDatabase.h"
#include "tests/FullDisk.h"
#include "tests/scenes/download/DownloadTest.h"

#include <openssl/pem.h>
#include <zip.h>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;
using Fault = DownloadFault;
namespace fs = std::filesystem;

namespace {

class Update : public DownloadTest {
public:
    /// As at a start of the app: only the files on the disk are left from the last run.
    static void begin()
    {
        // The container is whatever scene is current, so the new scene has to be in place before
        // it is handed over, and the container has to be set before start.
        showScene(Scene::create());
        frames();
        cdn()->setContainer(scene());
        cdn()->start();
    }

    static Fault end()
    {
        // This relies on the order of the steps: Failed and whatever follows it, such as Done,
        // count as the end of a run. After a timeout the expectation fails and the fault of that
        // moment is returned.
        EXPECT_TRUE(waitUntil([] { return status().step >= DownloadStatus::Failed; }));
        return status().fault;
    }

    static Fault update()
    {
        begin();
        return end();
    }

    static Fault retry()
    {
        // There is no new scene here, unlike in update, so the updater goes on with what it still
        // has in memory, as after a tap on the retry button.
        cdn()->start();
        return end();
    }

    /// The archives requested since the last call, each with its range if it had one: "2/Resources/Resources.zip bytes=500-".
    std::vector<std::string> fetched()
    {
        std::vector<std::string> archives;
        const auto requests = wiretap.requests();
        for (; seen_ < requests.size(); ++seen_) {
            const std::string target = requests[seen_].target();
            const std::string range = requests[seen_].header("Range");
            // The prefix is cut off by its length and not compared, so an archive's target has to
            // begin with it.
            if (target.ends_with(".zip")) archives.push_back(target.substr(std::strlen("/kelm/cdn/")) + (range.empty() ? "" : " " + range));
        }
        return archives;
    }

    /// Signs whatever is at an archive's path, like a careless publisher.
    void signAgain(const fs::path& archive) const
    {
        const std::string versionFile = archive.parent_path() / "version.plist";
        ValueMap facts = PropertyList::read(versionFile);
        // Size and hash must describe the archive as it is now. Otherwise a run would stop at the
        // comparison and not reach the unpacking that the test is after.
        facts["size"] = int(fs::file_size(archive));
        facts["sha256"] = sha256(Files::readText(archive.string()));
        PropertyList::write("signed.plist", facts);
        // The signature covers the exact bytes of the file, so they are read back after writing
        // and before the file is moved next to the archive.
        const auto text = Files::readBytes(dataFolder().path("signed.plist"));
        fs::rename(dataFolder().path("signed.plist"), versionFile);

        FILE* file = fopen(office.path("key").c_str(), "r");
        EVP_PKEY* key = PEM_read_PrivateKey(file, nullptr, nullptr, nullptr);
        EVP_MD_CTX* signer = EVP_MD_CTX_new();
        unsigned char signature[64];
        std::size_t size = sizeof signature;
        // The digest is null because some key types, such as Ed25519, do their own hashing;
        // OpenSSL then wants the whole text in the single call below.
        EVP_DigestSignInit(signer, nullptr, nullptr, nullptr, key);
        // size goes in as the room in the buffer and comes back as the length of the signature,
        // which is what gets written.
        EVP_DigestSign(signer, signature, &size, text.data(), text.size());
        office.write(versionFile + ".sig", std::string(signature, signature + size));
        EVP_MD_CTX_free(signer);
        EVP_PKEY_free(key);
        fclose(file);
    }

private:
    // Index of the first request that fetched has not looked at yet. It outlives update and retry,
    // so one test can tell its runs apart.
    std::size_t seen_ = 0;
};

// Runs the same test bodies twice, once with the server inside the process and once through a
// socket.
class UpdateEitherWay : public Update, public testing::WithParamInterface<std::string> {
public:
    UpdateEitherWay()
    {
        // The constructor runs before SetUp and the test body, so the choice is made before the
        // first request.
        if (GetParam() == "socket") useSocket();
    }
};
// With an empty prefix and the parameter as suffix, a test's name ends in "/inside" or "/socket".
INSTANTIATE_TEST_SUITE_P(, UpdateEitherWay, testing::Values("inside", "socket"), [](const auto& info) { return info.param; });

// Flips the lowest bit of the middle byte. The size stays the same, so only a hash or a signature
// can notice it. The file must not be empty.
void flipAByte(const std::string& path)
{
    std::string bytes = Files::readText(path);
    bytes[bytes.size() / 2] ^= 1;
    std::ofstream(path, std::ios::binary) << bytes;
}

}  // namespace

TEST_F(Update, WithNothingPublishedOneRequestIsEnough)
{
    begin();
    frames();
    EXPECT_EQ(status().step, DownloadStatus::Done);
    EXPECT_EQ(wiretap.requests().size(), 1u);
    // Both flags have to be on after a run that had nothing to install, too.
    EXPECT_TRUE(FinderLocaleManager::getInstance()->getIsJsonFile());
    EXPECT_TRUE(LanguageManager::getInstance()->getIsFontFile());
}

TEST_P(UpdateEitherWay, VersionsArriveInOrderAndOnlyOnce)
{
    const auto size = fs::file_size(publish({{"a.txt", "1"}, {"deep/b.txt", "1"}, {"large", noise(600'000)}})) +
                      fs::file_size(publish({{"a.txt", "2"}, {"c.txt", "2"}}));
    begin();
    std::vector<std::int64_t> progress;
    cdn()->onChange = [&] { progress.push_back(status().received); };
    ASSERT_EQ(end(), Fault::None);
    // Equal neighbours pass, so a change without new bytes is fine, but the count must not fall
    // back when the second archive begins.
    EXPECT_TRUE(std::ranges::is_sorted(progress));
    EXPECT_EQ(status().received, std::int64_t(size));
    EXPECT_EQ(status().total, std::int64_t(size));
    // Version 2 replaces a.txt and adds c.txt; what only version 1 contained stays.
    EXPECT_TRUE(installed() == (Contents{{"a.txt", "2"}, {"deep/b.txt", "1"}, {"c.txt", "2"}, {"large", noise(600'000)}}));
    EXPECT_THAT(fetched(), ElementsAre("1/Resources/Resources.zip", "2/Resources/Resources.zip"));
    EXPECT_THAT(installed("downloads"), IsEmpty());

    EXPECT_EQ(update(), Fault::None);
    EXPECT_THAT(fetched(), IsEmpty());

    // Version 3 is a native pack for another processor, so the run goes from 2 straight to 4 and
    // does not restart the app.
    publish({{"libgame.so", "for another phone"}}, "mips");
    publish({{"a.txt", "4"}});
    EXPECT_EQ(update(), Fault::None);
    EXPECT_THAT(fetched(), ElementsAre("4/Resources/Resources.zip"));
    play(3);
    EXPECT_EQ(restarts, 0);
}

TEST_P(UpdateEitherWay, AnInterruptedDownloadContinuesByItselfAndAfterARetry)
{
    const auto size = fs::file_size(publish({{"large", noise(600'000)}}));
    // The first fault delivers half the archive, the second gives the automatic continuation no
    // answer. That makes two requests before the run reports a network fault.
    server().fail({.path = "Resources.zip", .cut = true});
    server().fail({.path = "Resources.zip", .status = 0});
    EXPECT_EQ(update(), Fault::Network);
    EXPECT_EQ(fetched().size(), 2u);
    EXPECT_THAT(installed(), IsEmpty());

    EXPECT_EQ(retry(), Fault::None);
    EXPECT_TRUE(installed()["large"] == noise(600'000));
    // The half that arrived was kept: for an archive of 600,200 bytes the retry would ask for
    // "bytes=300100-".
    EXPECT_THAT(fetched(), ElementsAre(format("1/Resources/Resources.zip bytes=%d-", size / 2)));
}

TEST_F(Update, AFullPhoneIsReportedAndTheDownloadContinuesWhenThereIsRoom)
{
    publish({{"large", noise(600'000)}});
    {
        // The disk is full only inside this block; the retry below has room again.
        const FullDisk full(400'000);
        EXPECT_EQ(update(), Fault::Storage);
    }
    EXPECT_THAT(installed(), IsEmpty());
    fetched();
    EXPECT_EQ(retry(), Fault::None);
    EXPECT_TRUE(installed()["large"] == noise(600'000));
    // The 400,000 bytes that did fit were kept, so the request starts right behind them.
    EXPECT_THAT(fetched(), ElementsAre("1/Resources/Resources.zip bytes=400000-"));
}

TEST_F(Update, AfterAKillOnlyTheRestIsDownloaded)
{
    publish({{"first", "1"}});
    publish({{"large", noise(2'000'000)}});
    begin();
    ASSERT_TRUE(waitUntil([] { return status().received > 500'000; }));
    fetched();

    // The new scene and start stand for the next launch after a kill. Nothing but the partial file
    // tells this run where to go on.
    EXPECT_EQ(update(), Fault::None);
    const auto archives = fetched();
    ASSERT_THAT(archives, ElementsAre(testing::StartsWith("2/Resources/Resources.zip bytes=")));
    // received also counts the small first archive, so the offset in the second lies a little
    // below 500,000; the limit leaves 1000 bytes for that.
    EXPECT_GT(toInt(split(archives[0], "=").back()), 499'000);
    EXPECT_TRUE(installed()["large"] == noise(2'000'000));
}

TEST_F(Update, AnInstallationThatWasNotRecordedIsRepeated)
{
    publish({{"a.txt", "1"}});
    begin();
    ASSERT_TRUE(waitUntil([] { return status().step == DownloadStatus::Installing; }));
    // Taking the container away abandons the run while the pack is being installed. Once nothing
    // is pending the worker has finished, but the version has not been recorded.
    cdn()->setContainer(nullptr);
    ASSERT_TRUE(waitUntil([] { return Pack::pending() == 0; }));
    fetched();

    EXPECT_EQ(update(), Fault::None);
    EXPECT_EQ(installed(), (Contents{{"a.txt", "1"}}));
    // The archive was still on the disk, so the installation is repeated without a new download.
    EXPECT_THAT(fetched(), IsEmpty());
}

TEST_F(Update, ADamagedOrForgedPackChangesNothing)
{
    allowWarning("the answer is damaged");
    allowWarning("not the archive");
    allowWarning("not signed");
    allowWarning("not installed");
    allowWarning("no property list");
    publish({{"a.txt", "1"}});
    ASSERT_EQ(update(), Fault::None);
    const std::string archive = publish({{"a.txt", "2"}, {"large", noise(9000)}});
    const std::string versionFile = office.path("cdn/2/Resources/version.plist");
    // This copy of the intact server folder is what each case is restored from.
    fs::copy(office.path("cdn"), office.path("sound"), fs::copy_options::recursive);
    // Overwrites changed files and brings back removed ones. It does not delete additions, so a
    // case must not leave extra files in the folder.
    const auto copyOver = [&](const char* from, const char* to) {
        fs::copy(office.path(from), office.path(to), fs::copy_options::recursive | fs::copy_options::overwrite_existing);
    };

    // Damaged means that the data doesn't fit what was signed or can't be unpacked; Unsigned means
    // that the version file itself is not accepted. Copying all of version 1 to number 2 brings a
    // valid signature along and still has to fail, so the signature must also be tied to the
    // version number. With the archive alone copied, the signed facts of version 2 remain and
    // expose it.
    const std::tuple<const char*, Fault, std::function<void()>> cases[] = {
        {"a wrong bit", Fault::Damaged, [&] { flipAByte(archive); }},
        {"half an archive", Fault::Damaged, [&] { fs::resize_file(archive, 4000); }},
        {"an archive without end", Fault::Damaged, [&] { fs::resize_file(archive, 900'000); }},
        {"a sound archive of another version", Fault::Damaged, [&] { copyOver("cdn/1/Resources/Resources.zip", archive.c_str()); }},
        {"an old version under a new number", Fault::Unsigned, [&] { copyOver("cdn/1", "cdn/2"); }},
        {"a changed version file", Fault::Unsigned, [&] { flipAByte(versionFile); }},
        {"no signature", Fault::Unsigned, [&] { fs::remove(versionFile + ".sig"); }},
        {"no archive", Fault::Network, [&] { fs::remove(archive); }},
        {"a damaged list", Fault::Damaged, [&] { office.write("cdn/version.plist.zip", "<html>"); }},
        {"a list that grows when it is unpacked", Fault::Damaged,
         [&] {
             // A megabyte of zeros packs into very little, so the size of the download gives no
             // hint. libzip reads the buffer only in zip_close, so the string has to live until
             // then.
             const std::string zeros(1 << 20, '\0');
             zip_t* list = zip_open(office.path("cdn/version.plist.zip").c_str(), 0, nullptr);
             zip_file_add(list, "more", zip_source_buffer(list, zeros.data(), zeros.size(), 0), 0);
             zip_close(list);
         }},
        {"a server that is down", Fault::Network, [&] { server().fail({.path = "version.plist.zip", .status = 503}); }},
        {"a damaged answer", Fault::Network, [&] { server().fail({.path = "10013", .damaged = true}); }},
    };
    for (const auto& [name, fault, spoil] : cases) {
        SCOPED_TRACE(name);
        spoil();
        EXPECT_EQ(update(), fault);
        // Version 1 must survive the failed run untouched.
        EXPECT_EQ(installed(), (Contents{{"a.txt", "1"}}));
        copyOver("sound", "cdn");
    }
    // The server folder is intact again, and twelve failures must have left nothing behind that
    // blocks the good pack.
    EXPECT_EQ(retry(), Fault::None);
    EXPECT_EQ(installed()["a.txt"], "2");
}

TEST_F(Update, OnlyTheKeyOfTheSettingIsTrusted)
{
    allowWarning("not signed");
    ASSERT_TRUE(ToolRun("packc", {"key", office.path("stranger")}).succeeded);
    // A second run of the tool must not replace an existing key, since packs signed with the old
    // one would no longer be accepted.
    EXPECT_FALSE(ToolRun("packc", {"key", office.path("stranger")}).succeeded) << "a key was overwritten";
    publish({{"libgame.so", "forged"}}, Host::abi(), "stranger");
    EXPECT_EQ(update(), Fault::Unsigned);

    // Without the overrides of the test, the settings as they are loaded must refuse the
    // stranger's key as well.
    Config::setOverrides({});
    Config::load();
    EXPECT_EQ(update(), Fault::Unsigned);
    play(3);
    EXPECT_THAT(installed("libs"), IsEmpty());
    // The signature is checked before the archive is requested, so a forged pack costs no
    // download.
    EXPECT_THAT(fetched(), IsEmpty());
    EXPECT_EQ(restarts, 0);
}

TEST_F(Update, NoFileInASignedArchiveIsWrittenOutsideItsFolder)
{
    allowWarning("not installed");
    const std::string path = publish({{"a.txt", "1"}});
    zip_t* archive = zip_open(path.c_str(), 0, nullptr);
    // Seen from the Resources folder, this name leads into the data folder above it, where the
    // last check looks.
    zip_file_add(archive, "../escaped", zip_source_buffer(archive, "out", 3, 0), 0);
    zip_close(archive);
    // Without a new signature the changed archive would already be rejected for its size and hash,
    // and the name inside it would not be tested.
    signAgain(path);

    EXPECT_EQ(update(), Fault::Refused);
    // One bad name refuses the whole pack, so the harmless a.txt is missing too.
    EXPECT_THAT(installed(), IsEmpty());
    // Downloads are kept under their hash. A refused archive must not stay there, or a retry would
    // pick it up again.
    EXPECT_THAT(installed("downloads"), testing::Not(testing::Contains(testing::Key(sha256(Files::readText(path)) + ".zip"))));
    EXPECT_FALSE(fs::exists(dataFolder().path("escaped")));
}

TEST_F(Update, APackThatCannotBeMovedIntoPlaceIsUndoneAndKept)
{
    allowWarning("could not install");
    allowWarning("not installed");
    publish({{"a.txt", "1"}});
    publish({{"a.txt", "2"}, {"z", "2"}});
    // A folder with a file in it occupies the place of the pack's file "z", so that move fails.
    dataFolder().write("Resources/z/in the way", "");
    EXPECT_EQ(update(), Fault::Storage);
    // a.txt is back at version 1: moves that had succeeded are taken back.
    EXPECT_EQ(installed(), (Contents{{"a.txt", "1"}, {"z/in the way", ""}}));
    fetched();

    Files::removeFolder("Resources/z");
    EXPECT_EQ(retry(), Fault::None);
    EXPECT_EQ(installed(), (Contents{{"a.txt", "2"}, {"z", "2"}}));
    // The pack itself was sound, so its archive was kept and the retry needs no download.
    EXPECT_THAT(fetched(), IsEmpty());
}

TEST_F(Update, AKillDuringTheMovesIsUndoneBeforeTheNextStartReadsAnything)
{
    publish({{"a.txt", "1"}, {"zz", "1"}});
    publish({{"a.txt", "2"}, {"added/b.txt", "2"}, {"z", "2"}, {"zz", "2"}});

    // The warning about "z" comes between two moves: a kill would leave the disk as it is at that moment.
    dataFolder().write("Resources/z/in the way", "");
    log::capture([&](log::Level, const std::string& line) {
        // The copy is taken inside the log call, before the updater takes its moves back.
        if (line.starts_with("could not install"))
            fs::copy(dataFolder().path("Resources"), dataFolder().path("killed"), fs::copy_options::recursive);
    });
    ASSERT_EQ(update(), Fault::Storage);
    log::capture({});
    fs::remove_all(dataFolder().path("Resources"));
    // The obstacle has done its work; left in place, it would make the last update fail as well.
    fs::remove_all(dataFolder().path("killed/z"));
    fs::rename(dataFolder().path("killed"), dataFolder().path("Resources"));
    // "21" shows that the copy was caught between the moves: a.txt is already at version 2, zz
    // still at version 1.
    ASSERT_EQ(installed()["a.txt"] + installed()["zz"], "21");

    launch();
    // Checked right after the launch, before a new update could hide a half-installed pack.
    EXPECT_EQ(installed(), (Contents{{"a.txt", "1"}, {"zz", "1"}}));
    EXPECT_EQ(update(), Fault::None);
    EXPECT_EQ(installed(), (Contents{{"a.txt", "2"}, {"added/b.txt", "2"}, {"z", "2"}, {"zz", "2"}}));
}

TEST_F(Update, ANativePackRestartsTheAppOnceEverythingIsThere)
{
    publish({{"libgame.so", "new"}}, Host::abi());
    publish({{"a.txt", "2"}});
    server().fail({.path = "Resources.zip", .status = 503});
    EXPECT_EQ(update(), Fault::Network);
    play(3);
    // The run failed before both packs were in, and a restart now would interrupt an unfinished
    // update.
    EXPECT_EQ(restarts, 0);

    EXPECT_EQ(retry(), Fault::None);
    play(3);
    EXPECT_EQ(status().step, DownloadStatus::Restarting);
    EXPECT_EQ(restarts, 1);
    EXPECT_EQ(installed("libs"), (Contents{{Host::abi() + "/libgame.so", "new"}}));

    // The next start must see the native pack as installed. If it did not, the app would restart
    // again and again.
    update();
    EXPECT_EQ(status().step, DownloadStatus::Done);
}

TEST_F(Update, FilesThatCannotBeUpdatedAreDownloadedAgain)
{
    allowWarning("no property list");
    publish({{"a.txt", "1"}});
    publish({{"b.txt", "2"}});
    ASSERT_EQ(update(), Fault::None);

    // Each cause makes the record of installed versions useless in another way: reset, unreadable,
    // or belonging to another game version.
    const std::function<void()> causes[] = {
        [] { cdn()->initVersionMap(); },
        [&] { dataFolder().write("version.plist", "damaged"); },
        [] { QXServerManager::getInstance()->setGameVersion("2.0.0"); },
    };
    for (const auto& cause : causes) {
        // This file belongs to no pack, so its absence afterwards shows that the folder was
        // emptied and not just written over.
        dataFolder().write("Resources/left over", "");
        cause();
        EXPECT_EQ(update(), Fault::None);
        EXPECT_EQ(status().step, DownloadStatus::Done);
        EXPECT_EQ(installed(), (Contents{{"a.txt", "1"}, {"b.txt", "2"}}));
    }

    // Version 1 now counts as shipped with the app, so the files are rebuilt from version 2 alone
    // and a.txt disappears.
    configure("cdn.shipped.version", 1);
    EXPECT_EQ(update(), Fault::None);
    EXPECT_EQ(installed(), (Contents{{"b.txt", "2"}}));
}

TEST_F(Update, NothingIsInstalledWhileTheGameIsRunning)
{
    ASSERT_EQ(update(), Fault::None);
    publish({{"a.txt", "1"}});
    // The request of the start check, sent in the middle of the game: its answer is taken in, but
    // no download may follow.
    command(10013);
    play(1);
    EXPECT_NE(cdn()->getVersionInfo(), "");
    EXPECT_EQ(status().step, DownloadStatus::Done);
    EXPECT_THAT(fetched(), IsEmpty());
}

TEST_F(Update, TheGameUsesTheDownloadedFiles)
{
    allowWarning("no such table");
    constexpr const char* kPicture = "res/local/sprite/download/img_parcel.png";
    // The old picture, texts and tables are in use before the update, and the sprite is held
    // throughout, so a stale cache would show up below.
    const Hold<Sprite> onScreen = Sprite::create(kPicture);
    FinderLocaleManager::getInstance()->setIsJsonFile(true);
    ASSERT_NE(text("ui_0036"), "Downloaded");
    loadTables();

    writeDatabase(office.path("new.db"), manySounds(3));
    // Two pixels by one with four channels make 8 bytes. The unusual size tells the new picture
    // from the old one.
    Image{2, 1, std::vector<std::uint8_t>(8, 255)}.save(office.path("new.png"));
    publish({{"json/en/en_direct.json", R"({"ui_0036":"Downloaded"})"},
             {kPicture, Files::readText(office.path("new.png"))},
             {"data/gamedata.db", Files::readText(office.path("new.db"))},
             {"lua/main.lua", "function Downloaded(node) node:setName('scripted') end"}});
    ASSERT_EQ(update(), Fault::None);

    EXPECT_EQ(text("ui_0036"), "Downloaded");
    EXPECT_EQ(Sprite::create(kPicture)->getContentSize(), (Size{2, 1}));
    ScriptEngine::call("Downloaded", scene());
    EXPECT_EQ(scene()->getName(), "scripted");
    // The second pass clears the tables once more, as a further start would, and must find the
    // downloaded database again.
    for (int start = 0; start < 2; ++start) {
        DB::DataHelper::getInstance()->clearDataBase();
        loadTables();
        EXPECT_EQ(DB::table<DB::SoundDB>().all().size(), 3u);
    }
}

TEST_F(Update, TheServerOffersNoFilesOutsideItsFolder)
{
    publish({{"a.txt", "1"}});
    office.write("Resources/secret", "secret");
    // Shows that the prefix is right, so a 404 below is due to the rest of the path.
    EXPECT_EQ(server().answer({"GET", "/kelm/cdn/1/Resources/Resources.zip"}).status, 200);
    // The first two paths lead to the secret written above, and the third climbs three folders to
    // the signing key. Those files exist, so 404 means refused and not missing. The server is
    // asked directly, so no client can tidy up the path first.
    for (const char* path : {"../Resources/secret", "%2e%2e/Resources/secret", "1/Resources/..%2f..%2f..%2fkey", "1/Resources/none"}) {
        EXPECT_EQ(server().answer({"GET", "/kelm/cdn/" + std::string(path)}).status, 404) << path;
    }
}
