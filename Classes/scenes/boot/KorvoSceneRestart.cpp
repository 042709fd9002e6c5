#include "scenes/boot/KorvoSceneRestart.h"

#include "app/AudioManager.h"
#include "app/EcoModeController.h"
#include "app/GameController.h"
#include "app/LanguageManager.h"
#include "app/TimeEventManager.h"
#include "app/TimeManager.h"
#include "battle/stage/StageController.h"
#include "data/DataHelper.h"
#include "data/GameContentManager.h"
#include "items/data/UserResourceManager.h"
#include "menu/BottomMenuController.h"
#include "menu/UIMenuStateController.h"
#include "net/FailedRequests.h"
#include "net/QXServerManager.h"
#include "net/SWebSocket.h"
#include "net/V2HttpSession.h"
#include "scenes/Scenery.h"
#include "scenes/boot/KorvoGameServiceComponent.h"
#include "stats/BTSManager.h"
#include "stats/CollectStatManager.h"
#include "stats/StatManager.h"
#include "ui/UIController.h"
#include "wagon/FunctionBuffController.h"

void KorvoSceneRestart::startScene()
{
    then([] { GameController::getInstance()->setRestarted(true); });
    then(clearInstance);
    then(clearDataBase);
    then(emptyCaches);
    then([this] { Scenery::addBackdrop(this); });
    if (getData().contains(kFromLogo)) return thenChangeTo(KorvoSceneController::Logo);

    thenAwait<KorvoGameServiceComponent>();  // the server's address went with the rest
    thenChangeTo(KorvoSceneController::Splash);
}

/// Whatever keeps something of the player, or points into a table, has its line here.
void KorvoSceneRestart::clearInstance()
{
    FailedRequests::getInstance()->reset();
    SWebSocket::getInstance()->dailyReset();
    GameServer::V2HttpSession::getInstance()->dailyReset();
    QXServerManager::getInstance()->dailyReset();

    GameController::getInstance()->dailyReset();
    EcoModeController::getInstance()->resetEcoModeData();
    LanguageManager::getInstance()->dailyReset();
    AudioManager::getInstance()->stopBGM();
    AudioManager::getInstance()->dailyReset();
    TimeManager::getInstance()->dailyReset();
    TimeEventManager::getInstance()->dailyReset();  // before all that ask it for time again

    UIController::getInstance()->resetEnabledBackButton();
    BottomMenuController::getInstance()->dailyReset();
    UIMenuStateController::getInstance()->dailyReset();

    GameContentManager::getInstance()->dailyReset();
    UserResourceManager::getInstance()->dailyReset();
    BTSManager::getInstance()->dailyReset();
    StatManager::getInstance()->dailyReset();
    CollectStatManager::getInstance()->dailyReset();
    StageController::getInstance()->dailyReset();
    FunctionBuffController::getInstance()->dailyReset();
}

void KorvoSceneRestart::clearDataBase() { DB::DataHelper::getInstance()->clearDataBase(); }
