#include "tests/GameTest.h"

#include "account/AuthController.h"
#include "app/AudioManager.h"
#include "app/EcoModeController.h"
#include "app/FinderLocaleManager.h"
#include "app/GameApplication.h"
#include "app/GameController.h"
#include "app/LanguageManager.h"
#include "app/PlayerPrefs.h"
#include "app/TimeManager.h"
#include "battle/stage/StageController.h"
#include "data/DataHelper.h"
#include "data/Database.h"
#include "data/GameContentManager.h"
#include "data/WorkingCopy.h"
#include "engine/script/ScriptEngine.h"
#include "engine/storage/PropertyList.h"
#include "foundation/KorvoObjectController.h"
#include "items/data/UserResourceManager.h"
#include "menu/BackButtonController.h"
#include "menu/BottomMenuController.h"
#include "menu/UIMenuStateController.h"
#include "net/FailedRequests.h"
#include "net/QXServerManager.h"
#include "net/SWebSocket.h"
#include "net/V2HttpSession.h"
#include "scenes/KorvoSceneController.h"
#include "scenes/download/CDNController.h"
#include "ui/UIController.h"

#include <cstdlib>

using namespace engine;

namespace {

std::unique_ptr<GameApplication> application;

/// What one test leaves in a singleton must not reach the next: a line for each.
void forgetGame()
{
    application.reset();
    UIController::deleteInstance();
    BackButtonController::deleteInstance();
    AuthController::deleteInstance();
    *BottomMenuController::getInstance() = {};
    *UIMenuStateController::getInstance() = {};
    DB::DataHelper::getInstance()->clearDataBase();
    EcoModeController::deleteInstance();
    CDNController::getInstance()->setContainer(nullptr);
    KorvoObjectController::getInstance()->clearObjects();
    *StageController::getInstance() = {};
    *TimeManager::getInstance() = {};
    KorvoSceneController::getInstance()->setPlaySceneType({});
    DB::Database::destroyInstance();
    GameContentManager::deleteInstance();
    UserResourceManager::getInstance()->dailyReset();
    FailedRequests::getInstance()->reset();
    SWebSocket::getInstance()->dailyReset();
    GameServer::V2HttpSession::getInstance()->dailyReset();
    QXServerManager::deleteInstance();
    AudioManager::deleteInstance();
    GameController::deleteInstance();
    LanguageManager::deleteInstance();
    PlayerPrefs::deleteInstance();
    ScriptEngine::reset();
}

}  // namespace

GameTest::GameTest() : surroundings_(folder_.path(), false)
{
    const char* language = std::getenv("SHOTS_LANGUAGE");
    Config::load();
    GameApplication::setSearchPaths();
    desktop::useLanguage(language ? language : "en");
    FinderLocaleManager::getInstance()->setIsJsonFile(true);
}

GameTest::~GameTest()
{
    endEngine();
    forgetGame();
    endEngine();
}

void GameTest::loadTables()
{
    ASSERT_TRUE(DB::prepareWorkingCopy());
    ASSERT_TRUE(DB::DataHelper::getInstance()->initialize());
}

void GameTest::launch()
{
    FinderLocaleManager::getInstance()->setIsJsonFile(false);  // until the game has its downloads
    application = std::make_unique<GameApplication>();
    frames();
}
