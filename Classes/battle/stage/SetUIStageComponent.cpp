/*
 * Builds the play screen of the stage by naming its components one after another, then starts the
 * music and the purchase sync. SetUIBase::onAdd() holds a count of its own while setContentUI()
 * runs, so the scene's next step can't come before the last line of it is done.
 */
#include "battle/stage/SetUIStageComponent.h"

#include "app/AudioManager.h"
#include "app/GameController.h"
#include "app/power_save/EcoModeController.h"
#include "app/power_save/UIEcoModeComponent.h"
#include "battle/hud/stage/UIZoneEnterComponent.h"
#include "battle/stage/StageController.h"
#include "foundation/FindComponent.h"
#include "purchase/IAPController.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

const ComponentClass<SetUIStageComponent> componentClass("SetUIStageComponent");

/// Runs once after each start or restart of the game.
void iapPurchaseSync()
{
    auto* game = GameController::getInstance();
    // The flag lives in GameController, not in this screen, so building the stage again, for
    // instance after a move to another zone, does not repeat the sync.
    if (game->getIAPPurchaseSync()) return;
    game->setIAPPurchaseSync(true);
    IAPController::getInstance()->purchaseSync();
    if (game->getRestarted()) IAPController::getInstance()->syncIAPDataAry();
}

}  // namespace

void SetUIStageComponent::setContentUI()
{
    addToMenu("UIInGameLoadingComponent");
    addToField("UIBackgroundComponent");
    addToMenu("UIResourceComponent");
    // Created only while the mode is on, so the scene waits for one component fewer otherwise.
    if (EcoModeController::getInstance()->isOn()) {
        if (auto* powerSave = dynamic_cast<UIEcoModeComponent*>(addToMenu("UIEcoModeComponent"))) powerSave->onEcoMode();
    }
    addToMenu("UIContentNoticeComponent");
    addToMenu("UINextContentNoticeComponent");
    addToMenu("UIMissionComponent");
    addToMenu("UISideMenuComponent");
    addToMenu("UIWagonComponent");
    addToMenu("UIStageComponent");
    addToField("UIHeroFormationComponent");
    addToField("UIMobFormationComponent");
    addToField("RenewUIBattleStageComponent");
    addToField("UIWispComponent");
    addToField("UITalkBoxComponent");
    addToMenu("UISystemBuffComponent");
    addToField("UIScreenTouch");
    if (auto* title = dynamic_cast<UIZoneEnterComponent*>(addToMenu("UIZoneEnterComponent"))) title->playAnimation();
    addToMenu("UISkillCutComponent");
    addToMenu("UITimeRewardComponent");
    addToMenu("UIBottomMenuComponent");

    auto* root = UIController::getInstance();
    root->setVisibleTopStageUI(root->getStageVisibleState());
    // The music comes from the played zone's setting; the name is empty while no zone is known.
    AudioManager::getInstance()->playBGM(StageController::getInstance()->getBGM(), true);
    iapPurchaseSync();
}
