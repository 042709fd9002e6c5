#include "battle/stage/SetUIStageComponent.h"

#include "app/AudioManager.h"
#include "app/EcoModeController.h"
#include "app/UIEcoModeComponent.h"
#include "battle/stage/StageStandIn.h"
#include "engine/core/Pending.h"
#include "foundation/FindComponent.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

const ComponentClass<SetUIStageComponent> componentClass("SetUIStageComponent");

}  // namespace

void SetUIStageComponent::setContentUI()
{
    addToMenu("UIInGameLoadingComponent");
    addToField("UIBackgroundComponent");
    addToMenu("UIResourceComponent");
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
    addToMenu("UIZoneEnterComponent");
    addToMenu("UISkillCutComponent");
    addToMenu("UITimeRewardComponent");
    addToMenu("UIBottomMenuComponent");
    StageStandIn::show();

    auto* root = UIController::getInstance();
    root->setVisibleTopStageUI(root->getStageVisibleState());
    AudioManager::getInstance()->playBGM("BGM.Scene.Stage01", true);
    PENDING("the zone's own music and title animation, and the search for unfinished purchases");
}
