#include "battle/hud/BossFight.h"

#include "app/Texts.h"
#include "battle/characters/MobDataManager.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/StageController.h"
#include "engine/core/Pending.h"
#include "modes/dungeon/ModeDataManager.h"

using DB::Enums::MobType;

namespace {

BossFight stageFight()
{
    const auto* zone = StageController::getInstance()->getPlayStageData();
    const auto* boss = zone ? MobDataManager::getMobData(MobType::Boss, CharType::BossMob, zone->MobSettingId) : nullptr;
    if (!boss) return {};
    return {.title = boss->Info ? dbText(boss->Info->Name) : "", .element = boss->ELType};
}

BossFight dungeonFight(ModeType mode)
{
    BossFight fight;
    const auto* level = ModeDataManager::getInstance()->getSelectedFight(mode);
    if (!level) return fight;

    if (level->setting) fight.title = dbText(level->setting->ZoneName);
    if (const auto* boss = MobDataManager::getMobData(MobType::Boss, CharType::DungeonBossMob, level->MobSettingId))
        fight.element = boss->ELType;
    if (level->BattleTime > 0) fight.seconds = float(level->BattleTime);
    return fight;
}

BossFight towerFight()
{
    PENDING("the tower: the floor's zone name, formatted with LastRank + 1, and its boss's element");
    return {.title = "", .seconds = 60};
}

BossFight worldBossFight()
{
    PENDING("the world boss: its BattleTime");
    return {};
}

}  // namespace

BossFight BossFight::getCurrent()
{
    switch (const ModeType mode = PlayMode::getModeType()) {
        case ModeType::Stage:
            return stageFight();
        case ModeType::Tower:
            return towerFight();
        case ModeType::WorldBoss:
            return worldBossFight();
        default:
            return dungeonFight(mode);
    }
}
