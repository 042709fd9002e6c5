#include "app/FeatureCalls.h"

#include "account/AuthController.h"
#include "app/GameController.h"
#include "app/power_save/EcoModeController.h"
#include "battle/stage/StageController.h"
#include "data/DataHelper.h"
#include "events/rewards/OffRewardManager.h"
#include "hero/model/HeroDB.h"
#include "league/core/PvPController.h"
#include "menu/BottomMenuController.h"
#include "net/RequestOrder.h"
#include "party/screen/BMPartyTop.h"
#include "purchase/IAPController.h"
#include "scenes/KorvoSceneController.h"
#include "scenes/boot/KorvoSceneRestart.h"
#include "scenes/download/CDNObject.h"
#include "shop/data/ItemBuyManager.h"
#include "stats/BTSManager.h"
#include "ui/Request.h"
#include "ui/UIController.h"
#include "wagon/buffs/FunctionBuffController.h"

namespace features {

void undoBrokenDownload() { CDNObject::recover(); }

void showFirstScene()
{
    auto* scenes = KorvoSceneController::getInstance();
    if (scenes->getPlaySceneType() == 0) return scenes->changeScene(KorvoSceneController::Logo);
    // The requests under way have reached the server, but their answers were lost when the game ended: release their callbacks, so that
    // nothing waits for them.
    RequestOrder::getInstance()->letGo();
    *RequestOrder::getInstance() = {};
    scenes->changeScene(KorvoSceneController::Restart, {{KorvoSceneRestart::kFromLogo, true}});
}

void startPurchases() { IAPController::getInstance()->initIAP(); }

void welcomeBack()
{
    OffRewardManager::getInstance()->gameForeground([](int code) {
        if (code == 0) OffRewardManager::getInstance()->showInGameOffReward();
    });

    auto* game = GameController::getInstance();
    if (!game->getCouponPage()) return;
    game->setCouponPage(false);
    ui::request(nullptr, GameServer::V2Type::UserMessageList, {{"PageNo", 1}});
}

void reportChanges()
{
    DB::table<DB::HeroDB>().reportLevels();
    if (auto* party = BMPartyTop::find()) party->reportParty();
}

void reportLeagueParties() { PvPController::getInstance()->reportParties(); }

bool isSignedOut() { return AuthController::getInstance()->getAuthType() == AuthController::SignedOut; }
std::string accountId() { return AuthController::getInstance()->getSDKUid(); }
std::string appId() { return AuthController::getInstance()->getAppId(); }
std::string deviceId() { return AuthController::getInstance()->getDeviceId(); }

float gameSpeed() { return FunctionBuffController::getInstance()->getGameSpeed(); }
void endBattleBuffs() { BTSManager::getInstance()->clearAll(); }

bool isBuying() { return ItemBuyManager::getInstance()->isBuying(); }

bool isStageUndisturbed()
{
    return BottomMenuController::getInstance()->getBottomMenu() == BottomMenuController::kNone &&
           !StageController::getInstance()->isRelayBoss();
}

bool isUnattended()
{
    if (KorvoSceneController::getInstance()->getPlaySceneType() != KorvoSceneController::Stage) return false;
    const auto* root = UIController::getInstance();
    const bool isAutomatic = StageController::getInstance()->isAutoMode() || EcoModeController::getInstance()->isOn();
    if (root->findPopup("PopupStageResult")) return isAutomatic;  // then it closes by itself
    return !GameController::getInstance()->IsLoading() && !root->hasPopups() &&
           BottomMenuController::getInstance()->getBottomMenu() == BottomMenuController::kNone;
}

}  // namespace features
