#include "app/AudioManager.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/SetUIBase.h"
#include "foundation/FindComponent.h"
#include "modes/dungeon/ModeDataManager.h"
#include "modes/dungeon/UIDungeonBackgroundComponent.h"

namespace {

/// What the screens of all fought dungeons begin and end with.
class SetUIDungeonBase : public SetUIBase {
protected:
    void addScenery(ModeType mode)
    {
        const auto* level = ModeDataManager::getInstance()->getSelectedFight(mode);
        const auto* setting = level ? level->setting : nullptr;
        addToMenu("UIInGameLoadingComponent");
        if (setting) AudioManager::getInstance()->playBGM(setting->BGM, true);
        if (auto* background = dynamic_cast<UIDungeonBackgroundComponent*>(addToField("UIDungeonBackgroundComponent")))
            background->setBackground(setting ? setting->Background : "");
        addToField("UIScreenTouch");
        addToMenu("UIResourceComponent");
    }

    void addFight()
    {
        addToField("UIHeroFormationComponent");
        addToField("UIMobFormationComponent");
        addToField("UIBattleDungeonComponent");
    }
};

/// Composes the boss and the relic dungeon, where the wisp helps.
class SetUIBossComponent : public SetUIDungeonBase {
    void setContentUI() override
    {
        addScenery(PlayMode::getModeType());
        addToField("UIWispComponent");
        addToMenu("UISystemBuffComponent");
        addToMenu("UISkillCutComponent");
        addToMenu("UIBottomMenuComponent");
        if (PlayMode::getModeType() == ModeType::BossDungeon) addToField("UIFeverComponent");
        addToField("UITalkBoxComponent");
        addFight();
    }
};

class SetUIDailyComponent : public SetUIDungeonBase {
    void setContentUI() override
    {
        addScenery(ModeType::DailyDungeon);
        addToMenu("UIBottomMenuComponent");
        addToMenu("UISystemBuffComponent");
        addToMenu("UISkillCutComponent");
        addFight();
    }
};

const ComponentClass<SetUIBossComponent> bossClass("SetUIBossComponent");
const ComponentClass<SetUIDailyComponent> dailyClass("SetUIDailyComponent");

}  // namespace
