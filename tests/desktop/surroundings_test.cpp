/*
 * Tests what the desktop build puts around the game: content, data folder, language and server.
 * The language and the server's address are kept by single shared instances, so a test first sets
 * the new value, then deletes the instance and lets the next access build it afresh. The data
 * folder is tested by opening Surroundings on it several times, as if the program were started
 * again.
 */
#include "app/DeviceInfo.h"
#include "app/LanguageManager.h"
#include "desktop/Workers.h"
#include "engine/net/Http.h"
#include "engine/storage/Config.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "net/QXServerManager.h"
#include "server/Listener.h"
#include "server/Server.h"
#include "tests/GameTest.h"

using namespace engine;

using SurroundingsTest = GameTest;

TEST_F(SurroundingsTest, TheGameFindsItsContentItsTablesAndItsServer)
{
    EXPECT_TRUE(Files::exists("config.plist"));
    loadTables();

    int status = 0;
    HttpClient::send({.address = "https://game.brask.example/no/such/route", .headers = {}, .body = {}, .tag = {}},
                     [&](const HttpAnswer& answer) { status = answer.status; });
    frames(2);
    EXPECT_EQ(status, 404);
}

TEST(Surroundings, TheDeviceIdAndThePreferencesBelongToTheDataFolder)
{
    const TemporaryFolder first, second;
    const auto visit = [](const TemporaryFolder& folder) {
        // Ends with this call, so the next visit to the folder has to find the id and the count
        // there.
        const desktop::Surroundings surroundings(folder.path("made/on/demand"), false);
        Preferences::setInt("visits", Preferences::getInt("visits") + 1);
        return std::pair(DeviceInfo::getUUID(), Preferences::getInt("visits"));
    };
    const std::string id = visit(first).first;
    EXPECT_GE(id.size(), 32u);
    EXPECT_NE(visit(second).first, id);
    EXPECT_EQ(visit(first), std::pair(id, 2));
}

TEST(Surroundings, ALostDeviceIdDoesNotStartANewPlayer)
{
    const TemporaryFolder folder;
    const auto isUsable = [&] { return desktop::Surroundings(folder.path(), false).isUsable(); };
    EXPECT_TRUE(isUsable());
    std::filesystem::remove(folder.path("device.id"));
    EXPECT_TRUE(isUsable()) << "nobody has played yet";
    // Creates a player on the server that belongs to this folder. From here on a missing device.id
    // makes the folder unusable instead of being replaced by a new one.
    desktop::Surroundings(folder.path(), false).getServer().answer({"POST", "/api/User/Infos/Create/2/phone"});
    std::filesystem::remove(folder.path("device.id"));
    EXPECT_FALSE(isUsable());
    EXPECT_FALSE(std::filesystem::exists(folder.path("device.id")));
}

TEST(Surroundings, TheComputersLocaleChoosesTheLanguage)
{
    const std::pair<const char*, const char*> cases[] = {
        {"ko_KR.UTF-8", "ko"}, {"zh_CN.UTF-8", "cs"}, {"zh_TW", "ct"}, {"de_AT@euro", "de"}, {"ja:en", "jp"},
        {"C.UTF-8", "en"},     {"cs_CZ.UTF-8", "en"}, {"en_GB", "en"}, {"", "en"},
    };
    for (const auto& [locale, code] : cases) EXPECT_EQ(desktop::languageOfLocale(locale), code) << locale;
}

TEST_F(SurroundingsTest, TheChosenLanguageAndServerOverrideTheGamesOwn)
{
    desktop::useLanguage("ko");
    LanguageManager::deleteInstance();
    EXPECT_EQ(LanguageManager::getInstance()->getLanguage(), LanguageManager::Korean);

    server::Server elsewhere("", &Clock::unixTime);
    const auto listener = server::Listener::open(elsewhere, {});
    ASSERT_TRUE(listener);
    desktop::useServer(listener->address());
    // The address is set before the configuration is read again, and the old instance goes before
    // getGameURL is asked.
    Config::load();
    QXServerManager::deleteInstance();
    const std::string address = QXServerManager::getInstance()->getGameURL() + "/api/User/Requests/Time";
    int status = 0;
    HttpClient::send({.address = address, .headers = {}, .body = {}, .tag = {}}, [&](const HttpAnswer& answer) { status = answer.status; });
    desktop::waitForWorkers([] { return HttpClient::pending() > 0; });
    EXPECT_EQ(status, 200);
    EXPECT_EQ(listener->connectionsSoFar(), 1);
    // Later tests must not go on using the address of a listener that ends here.
    QXServerManager::deleteInstance();
}
