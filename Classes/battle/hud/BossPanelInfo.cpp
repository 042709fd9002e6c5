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

BossPanelInfo zoneBoss()
{
    const auto* zone = StageController::getInstance()->getPlayStageData();
    const auto* boss = zone ? MobDataManager::getMobData(MobType::Boss, CharType::BossMob, zone->MobSettingId) : nullptr;
    if (!boss) return {};
    return {.title = boss->Info ? dbText(boss->Info->Name) : "", .element = boss->ELType};
}

BossPanelInfo levelBoss(const DB::Struct::Renew::DungeonFightData* level)
{
    BossPanelInfo info;
    if (!level) return info;

    const auto* boss = MobDataManager::getMobData(MobType::Boss, CharType::DungeonBossMob, level->MobSettingId);
    if (boss) info.element = boss->ELType;
    if (level->setting) info.title = dbText(level->setting->ZoneName, level->Rank);  // the tower's names include the floor
    if (level->BattleTime > 0) info.seconds = float(level->BattleTime);
    return info;
}

BossPanelInfo towerBoss()
{
    BossPanelInfo info = levelBoss(TowerManager::getInstance()->getPlayFloor());
    info.seconds = 60;
    return info;
}

BossPanelInfo worldBoss()
{
    BossPanelInfo info;
    if (const auto* boss = WorldBossController::getInstance()->getInfoData()) info.seconds = float(boss->BattleTime);
    return info;
}

}  // namespace

BossPanelInfo BossPanelInfo::getCurrent()
{
    switch (const ModeType mode = PlayMode::getModeType()) {
        case ModeType::Stage:
            return zoneBoss();
        case ModeType::Tower:
            return towerBoss();
        case ModeType::WorldBoss:
            return worldBoss();
        default:
            return levelBoss(ModeDataManager::getInstance()->getSelectedFight(mode));
    }
}
