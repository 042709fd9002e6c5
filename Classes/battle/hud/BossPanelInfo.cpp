#include "battle/hud/BossPanelInfo.h"

#include "app/Texts.h"
#include "battle/characters/MobDataManager.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/StageController.h"
#include "modes/dungeon/ModeDataManager.h"
#include "modes/tower/TowerManager.h"
#include "modes/tower/WorldBossController.h"

using DB::Enums::MobType;

namespace {

BossPanelInfo stageFight()
{
    const auto* zone = StageController::getInstance()->getPlayStageData();
    const auto* boss = zone ? MobDataManager::getMobData(MobType::Boss, CharType::BossMob, zone->MobSettingId) : nullptr;
    if (!boss) return {};
    return {.title = boss->Info ? dbText(boss->Info->Name) : "", .element = boss->ELType};
}

BossPanelInfo levelFight(const DB::Struct::Renew::DungeonFightData* level)
{
    BossPanelInfo fight;
    if (!level) return fight;

    const auto* boss = MobDataManager::getMobData(MobType::Boss, CharType::DungeonBossMob, level->MobSettingId);
    if (boss) fight.element = boss->ELType;
    if (level->setting) fight.title = dbText(level->setting->ZoneName, level->Rank);  // the tower's names hold the floor
    if (level->BattleTime > 0) fight.seconds = float(level->BattleTime);
    return fight;
}

BossPanelInfo towerFight()
{
    BossPanelInfo fight = levelFight(TowerManager::getInstance()->getPlayFloor());
    fight.seconds = 60;
    return fight;
}

BossPanelInfo worldBossFight()
{
    BossPanelInfo fight;
    if (const auto* boss = WorldBossController::getInstance()->getInfoData()) fight.seconds = float(boss->BattleTime);
    return fight;
}

}  // namespace

BossPanelInfo BossPanelInfo::getCurrent()
{
    switch (const ModeType mode = PlayMode::getModeType()) {
        case ModeType::Stage:
            return stageFight();
        case ModeType::Tower:
            return towerFight();
        case ModeType::WorldBoss:
            return worldBossFight();
        default:
            return levelFight(ModeDataManager::getInstance()->getSelectedFight(mode));
    }
}
