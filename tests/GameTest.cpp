/*
 * Builds the game for a test and takes it apart afterwards, because its singletons would otherwise
 * carry state into the next test in the same process. prepareGame sets the configuration, search
 * paths and language without starting anything; launch then creates the application and runs a
 * frame. relaunch goes through the same teardown and start within one test, while the fixture's
 * folder and server stay as they are.
 */
#include "tests/GameTest.h"

#include "account/AuthController.h"
#include "app/AudioManager.h"
#include "app/FinderLocaleManager.h"
#include "app/GameApplication.h"
#include "app/GameController.h"
#include "app/LanguageManager.h"
#include "app/PlayerPrefs.h"
#include "app/Reset.h"
#include "app/TimeManager.h"
#include "app/power_save/EcoModeController.h"
#include "data/DataHelper.h"
#include "data/Database.h"
#include "data/GameContentManager.h"
#include "data/WorkingCopy.h"
#include "desktop/Lessons.h"
#include "engine/scene/Timing.h"
#include "engine/script/ScriptEngine.h"
#include "engine/storage/Config.h"
#include "foundation/FloatsInteger.h"
#include "foundation/KorvoObjectController.h"
#include "menu/BackButtonController.h"
#include "net/QXServerManager.h"
#include "net/RequestOrder.h"
#include "scenes/KorvoSceneController.h"
#include "scenes/download/CDNController.h"
#include "ui/UIController.h"

#include <cstdlib>

using namespace engine;

namespace {

// Null until launch(), so tests that need only the tables run without an application.
std::unique_ptr<GameApplication> application;
std::vector<std::string> allowedWarnings;
std::optional<Timer> lessonLeaver;

/// Restarts the game, and also resets what outlives a restart but not the process.
void forgetGame()
{
    lessonLeaver.reset();
    desktop::lessons::attend(false);
    // Goes before the singletons below, so that none of them is deleted while the application
    // still exists.
    application.reset();
    ResetAtRestart::run();
    UIController::deleteInstance();
    BackButtonController::deleteInstance();
    AuthController::deleteInstance();
    EcoModeController::deleteInstance();
    // Objects reached through getInstance() here are not deleted; only their contents are reset.
    CDNController::getInstance()->setContainer(nullptr);
    KorvoObjectController::getInstance()->clearObjects();
    *TimeManager::getInstance() = {};
    KorvoSceneController::getInstance()->setPlaySceneType({});
    DB::Database::destroyInstance();
    GameContentManager::deleteInstance();
    *RequestOrder::getInstance() = {};
    QXServerManager::deleteInstance();
    AudioManager::deleteInstance();
    GameController::deleteInstance();
    LanguageManager::deleteInstance();
    PlayerPrefs::deleteInstance();
    ScriptEngine::reset();
}

void prepareGame()
{
    const char* language = std::getenv("SHOTS_LANGUAGE");
    Config::load();
    GameApplication::setSearchPaths();
    desktop::useLanguage(language ? language : "en");
    FinderLocaleManager::getInstance()->setIsJsonFile(true);
}

}  // namespace

void PrintTo(const FloatsInteger& number, std::ostream* out) { *out << number.toStrJSON(); }

GameTest::GameTest() : surroundings_(folder_.path(), false)
{
    // The list is global, so it still holds what the previous test allowed.
    allowedWarnings.clear();
    prepareGame();
}

GameTest::~GameTest()
{
    // Warnings that the test has read with warnings() are skipped. This check comes before the
    // teardown, so what the teardown logs doesn't fail the test.
    for (const std::string& line : unreadWarnings()) {
        const auto declares = [&](const std::string& part) { return line.find(part) != line.npos; };
        if (std::ranges::none_of(allowedWarnings, declares)) ADD_FAILURE() << "a warning that the test has not allowed: " << line;
    }
    // The first call removes the scene while the singletons that it may use still exist. The
    // second clears whatever their deletion has left in the Director.
    endEngine();
    forgetGame();
    endEngine();
}

void GameTest::allowWarning(std::string part) { allowedWarnings.push_back(std::move(part)); }

int GameTest::holds() { return GameController::getInstance()->getGameState(GameState::Held); }

// A failed assertion leaves only this function, so the tables aren't opened without a working
// copy, but the calling test goes on.
void GameTest::loadTables()
{
    ASSERT_TRUE(DB::prepareWorkingCopy());
    ASSERT_TRUE(DB::DataHelper::getInstance()->initialize());
}

void GameTest::launch()
{
    FinderLocaleManager::getInstance()->setIsJsonFile(false);  // until the game has downloaded its files
    // Set up before the application exists, so it is already in place in the first frame. It stays
    // until forgetGame() resets it.
    lessonLeaver.emplace().start(0, [](float) {
        desktop::lessons::skipPrologue();
        desktop::lessons::leave();
    });
    application = std::make_unique<GameApplication>();
    frames();
}

// Allowed warnings stay allowed, since only the constructor clears them.
void GameTest::relaunch()
{
    endEngine();
    forgetGame();
    endEngine();
    prepareGame();
    launch();
}
