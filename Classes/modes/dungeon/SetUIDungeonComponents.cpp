/*
 * Puts together the boss fight screens from components that are added by name. Each screen's
 * setContentUI() looks up the data of its fight, hands the music and the background to
 * addScenery(), then adds the two formations and the driver of the fight with addFight(). The
 * driver is the last component to go on the field. Missing data doesn't stop a screen from being
 * built: it then starts no music and sets no picture.
 */
#include "app/AudioManager.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/SetUIBase.h"
#include "foundation/FindComponent.h"
#include "menu/UIBottomMenuComponent.h"
#include "modes/dungeon/ModeDataManager.h"
#include "modes/dungeon/UIDungeonBackgroundComponent.h"
#include "modes/tower/TowerManager.h"
#include "modes/tower/WorldBossController.h"

namespace {

/// Base of the screens for all boss fights: those of the dungeons, the tower and the world boss.
class SetUIFightBase : public SetUIBase {
protected:
    void addScenery(const std::string& music, std::string_view picture)
    {
        addToMenu("UIInGameLoadingComponent");
        if (!music.empty()) AudioManager::getInstance()->playBGM(music, true);
        // The call is made even with an empty picture, because setBackground() is also what makes
        // the component report itself complete.
        if (auto* background = dynamic_cast<UIDungeonBackgroundComponent*>(addToField("UIDungeonBackgroundComponent")))
            background->setBackground(picture);
        addToMenu("UIResourceComponent");
        addToMenu("UISystemBuffComponent");
        addToMenu("UISkillCutComponent");
    }

    // A null place takes the same path with empty strings, so the loading, resource, buff and
    // skill components are still added.
    void addScenery(const DB::Struct::Renew::ZoneSetData* place) { place ? addScenery(place->BGM, place->Background) : addScenery("", ""); }

    void addFight(std::string_view driver, std::string_view monsters = "UIMobFormationComponent")
    {
        addToField("UIHeroFormationComponent");
        addToField(monsters);
        addToField(driver);
    }

    /// The tower and the world boss show the heroes without animation.
    void addStillHeroes()
    {
        if (auto* bar = dynamic_cast<UIBottomMenuComponent*>(addToMenu("UIBottomMenuComponent"))) bar->setEnabledBottomHeroAnim(false);
    }
};

const DB::Struct::Renew::ZoneSetData* chosenPlace()
{
    const auto* level = ModeDataManager::getInstance()->getSelectedFight(PlayMode::getModeType());
    return level ? level->setting : nullptr;
}

/// The boss and the relic dungeon, where the wisp helps.
class SetUIBossComponent : public SetUIFightBase {
    void setContentUI() override
    {
        addScenery(chosenPlace());
        addToField("UIScreenTouch");
        addToField("UIWispComponent");
        addToMenu("UIBottomMenuComponent");
        // The relic dungeon goes without the fever. UIBattleDungeonComponent::initUI() checks for
        // the fever, the talk box and the wisp before it uses them, so a screen may leave them
        // out.
        if (PlayMode::getModeType() == ModeType::BossDungeon) addToField("UIFeverComponent");
        addToField("UITalkBoxComponent");
        addFight("UIBattleDungeonComponent");
    }
};

// Has no wisp, so UIBattleDungeonComponent explains the first tap on this screen.
class SetUIDailyComponent : public SetUIFightBase {
    void setContentUI() override
    {
        addScenery(chosenPlace());
        addToField("UIScreenTouch");
        addToMenu("UIBottomMenuComponent");
        addFight("UIBattleDungeonComponent");
    }
};

class SetUITowerComponent : public SetUIFightBase {
    void setContentUI() override
    {
        addScenery(TowerManager::getInstance()->getTowerSettingData(0));
        addFight("UITowerComponent");
        addStillHeroes();
    }
};

class SetUIWorldBossComponent : public SetUIFightBase {
    void setContentUI() override
    {
        const auto* boss = WorldBossController::getInstance()->getInfoData();
        boss ? addScenery(boss->Bgm, boss->Background) : addScenery(nullptr);
        addFight("UIWorldBossComponent", "WBMobFormationComponent");
        addStillHeroes();
    }
};

// The classes are in an unnamed namespace, so code elsewhere can't name their types and has to go
// by these strings.
const ComponentClass<SetUIBossComponent> bossClass("SetUIBossComponent");
const ComponentClass<SetUIDailyComponent> dailyClass("SetUIDailyComponent");
const ComponentClass<SetUITowerComponent> towerClass("SetUITowerComponent");
const ComponentClass<SetUIWorldBossComponent> worldBossClass("SetUIWorldBossComponent");

}  // namespace
