#include "app/AudioManager.h"
#include "battle/stage/SetUIBase.h"
#include "foundation/FindComponent.h"
#include "items/data/RewardList.h"
#include "menu/UIBottomMenuComponent.h"
#include "modes/dungeon/UIBattleDungeonComponent.h"
#include "modes/dungeon/UIDungeonBackgroundComponent.h"
#include "modes/tower/TowerManager.h"
#include "modes/tower/WorldBossController.h"

/// The screens of the tower's and the world boss's fights, and what runs them.
namespace {

class SetUIHallBase : public SetUIBase {
protected:
    void compose(const std::string& music, std::string_view picture, std::string_view monsters, std::string_view driver)
    {
        addToMenu("UIInGameLoadingComponent");
        if (!music.empty()) AudioManager::getInstance()->playBGM(music, true);
        if (auto* background = dynamic_cast<UIDungeonBackgroundComponent*>(addToField("UIDungeonBackgroundComponent")))
            background->setBackground(picture);
        addToMenu("UIResourceComponent");
        addToMenu("UISkillCutComponent");
        addToMenu("UISystemBuffComponent");
        addToField("UIHeroFormationComponent");
        addToField(monsters);
        addToField(driver);
        if (auto* bar = dynamic_cast<UIBottomMenuComponent*>(addToMenu("UIBottomMenuComponent"))) bar->setEnabledBottomHeroAnim(false);
    }
};

class SetUITowerComponent : public SetUIHallBase {
    void setContentUI() override
    {
        const auto* hall = TowerManager::getInstance()->getTowerSettingData(0);
        compose(hall ? hall->BGM : "", hall ? hall->Background : "", "UIMobFormationComponent", "UITowerComponent");
    }
};

class SetUIWorldBossComponent : public SetUIHallBase {
    void setContentUI() override
    {
        const auto* boss = WorldBossController::getInstance()->getInfoData();
        compose(boss ? boss->Bgm : "", boss ? boss->Background : "", "WBMobFormationComponent", "UIWorldBossComponent");
    }
};

/// Leaving counts as a loss.
class UITowerComponent : public UIBattleDungeonComponent {
    void endPlay(bool win) override
    {
        auto* tower = TowerManager::getInstance();
        const int rank = tower->getPlayFloor() ? tower->getPlayFloor()->Rank : 0;  // before the answer moves the player up
        tower->endPlay(win, whenEnded([this, win, rank, seconds = TowerManager::getPlayTime()](const ServerAnswer& answer) {
                           win ? createResultPopup(seconds, rank, answer.rewards) : backToStage();
                       }));
    }

    void exitPlay() override { endPlay(false); }
};

/// However it ends, the damage counts.
class UIWorldBossComponent : public UIBattleDungeonComponent {
    void endPlay(bool) override
    {
        auto* bosses = WorldBossController::getInstance();
        bosses->endPlay(bosses->getTotalScore(), backToStage);
    }

    void exitPlay() override { endPlay(false); }
};

const ComponentClass<SetUITowerComponent> towerScreen("SetUITowerComponent");
const ComponentClass<UITowerComponent> towerDriver("UITowerComponent");
const ComponentClass<SetUIWorldBossComponent> worldBossScreen("SetUIWorldBossComponent");
const ComponentClass<UIWorldBossComponent> worldBossDriver("UIWorldBossComponent");

}  // namespace
