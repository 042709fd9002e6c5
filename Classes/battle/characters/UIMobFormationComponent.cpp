/*
 * Decides which monsters the running mode needs, scales their stats and places them. getFight()
 * reduces the mode to a Fight: the kind of monster, the settings id, the zone and the wave
 * bonuses. getMonsters() turns it into the list that both the waiting count and spawn() use, so
 * the fight must not change between the two calls. spawn() then splits the drops, sets up one
 * character per monster and reloads skills once the whole group stands.
 */
#include "battle/characters/UIMobFormationComponent.h"

#include "battle/characters/CharBaseStat.h"
#include "battle/characters/CharHpBarObject.h"
#include "battle/characters/MobDataManager.h"
#include "battle/stage/StageController.h"
#include "engine/core/Random.h"
#include "foundation/FindComponent.h"
#include "modes/dungeon/ModeDataManager.h"
#include "modes/tower/TowerManager.h"

using DB::Enums::MobType;

namespace {

const ComponentClass<UIMobFormationComponent> componentClass("UIMobFormationComponent");

constexpr int kRangedAttack = 2;
constexpr int kWholeField = 9999;
constexpr engine::Vec2 kBossOffset{80, 0};

}  // namespace

// ---- The monsters of a fight

UIMobFormationComponent::Fight UIMobFormationComponent::getFight() const
{
    const DB::Struct::Renew::DungeonFightData* level = nullptr;
    switch (getModeType()) {
        case ModeType::Stage:
            return getStageFight(StageController::getInstance()->isStageBoss());
        case ModeType::BossDungeon:
        case ModeType::RelicDungeon:
        case ModeType::DailyDungeon:
            level = ModeDataManager::getInstance()->getSelectedFight(getModeType());
            break;
        case ModeType::Tower:
            level = TowerManager::getInstance()->getPlayFloor();
            break;
        default:
            break;
    }
    if (!level) return {};
    // A Zone of 0 means the level sets none, so the zone being played in the stage decides the
    // strength.
    return {MobType::Boss, level->MobSettingId, level->Zone != 0 ? level->Zone : StageController::getInstance()->getPlayZoneNum()};
}

UIMobFormationComponent::Fight UIMobFormationComponent::getStageFight(bool boss)
{
    const auto* zone = StageController::getInstance()->getPlayStageData();
    if (!zone) return {};
    if (boss) return {MobType::Boss, zone->MobSettingId, zone->ZoneNum};
    const int wave = StageController::getInstance()->getWave();
    // The bonuses grow linearly with the wave: with a WaveADRate of 5, wave 3 gets a waveAttack of
    // 15. A boss keeps the default of 0 for both.
    return {MobType::Wave, zone->MobSettingId, zone->ZoneNum, wave * zone->WaveADRate, wave * zone->WaveHPRate};
}

std::vector<const UIMobFormationComponent::MobData*> UIMobFormationComponent::getMonsters(const Fight& fight)
{
    auto mobs = MobDataManager::getMobDataList(fight.kind, fight.mobSettingId);
    // setMonster() dereferences both Info and Stat, so rows lacking either must be gone before it
    // runs.
    std::erase_if(mobs, [](const MobData* mob) { return !mob->Info || !mob->Stat; });
    return mobs;
}

std::vector<const UIMobFormationComponent::MobData*> UIMobFormationComponent::getSpawnMonsters() const { return getMonsters(getFight()); }

// ---- Spawning

void UIMobFormationComponent::reloadSpawnMonsters(int keys, int kcoins)
{
    // Drops are handed on in Stage mode; in the others keys and kcoins are ignored and the
    // monsters carry 0.
    spawn(getFight(), getModeType() == ModeType::Stage ? DropItem{keys, kcoins} : DropItem());
}

void UIMobFormationComponent::testSpawn()
{
    resetSpawned();
    spawn(getStageFight(false), {});
}

std::vector<UIMobFormationComponent::DropItem> UIMobFormationComponent::getDropItems(int count, int keys, int kcoins)
{
    std::vector<DropItem> shares;
    for (int i = 1; i < count; ++i) {
        // Each draw is limited to what is left, so the shares add up to the totals. For 10 keys
        // and 3 monsters, draws of 4 and 1 leave 5 for the last.
        const DropItem share{engine::sharedRandom().integer(0, keys), engine::sharedRandom().integer(0, kcoins)};
        keys -= share.keys;
        kcoins -= share.kcoins;
        shares.push_back(share);
    }
    // With a count of 0 or 1 the loop doesn't run and this single share holds everything.
    shares.push_back({keys, kcoins});
    return shares;
}

void UIMobFormationComponent::spawn(const Fight& fight, DropItem drops)
{
    const auto mobs = getMonsters(fight);
    const auto shares = getDropItems(int(mobs.size()), drops.keys, drops.kcoins);
    for (std::size_t i = 0; i < mobs.size(); ++i) {
        CharObject* character = setMonster(fight, *mobs[i]);
        if (!character) return;
        character->setDungeonKey(shares[i].keys);
        character->setKCoin(shares[i].kcoins);
    }
    for (CharObject* character : getLiving()) character->reloadSkills();
}

CharObject* UIMobFormationComponent::setMonster(const Fight& fight, const MobData& mob)
{
    const auto& row = *mob.Stat;
    const bool isShadow = CharType(mob.CharType) == CharType::EnemyHero;
    // Shadows keep the attack range of their Info row, while the others get kWholeField.
    CharObject* character = takeCharacter(CharType(row.MobType), {.charId = mob.MobId,
                                                                  .grade = 1,
                                                                  .level = 1,
                                                                  .elementType = mob.ELType,
                                                                  .attackType = kRangedAttack,
                                                                  .attackRange = isShadow ? mob.Info->AttackRange : kWholeField,
                                                                  .position = mob.PositionId});
    if (!character) return nullptr;

    character->setMotion(mob.Info->Motion);
    character->setSkin(mob.Skin);
    character->setScale(isShadow ? -mob.Resize : mob.Resize, mob.Resize);
    if (isShadow) {
        character->setGray(true);
        // A shadow is drawn mirrored by its negative x scale; a second mirroring turns its bar
        // back.
        character->getHpBar()->setScale(-1, 1);
    }

    // Attack and health are computed for a level kLevelsAhead above the zone, resistance for the
    // zone itself. They replace the entries that getStats() supplied, so they must follow it.
    const int level = fight.zone + MobDataManager::kLevelsAhead;
    auto stats = MobDataManager::getStats(row);
    stats[STAT::Attack] = MobDataManager::getADFactor(row, level, fight.waveAttack);
    stats[STAT::Health] = MobDataManager::getHPFactor(row, level, fight.waveHealth);
    stats[STAT::Resistance] = MobDataManager::getREFactor(row, fight.zone);
    if (fight.kind == MobType::Boss) stats[STAT::SkillDamage] = STAT::kFullRate;
    character->getBaseStat()->initStat(stats);

    character->spawn(getPosition(mob.PositionId) + (fight.kind == MobType::Boss ? kBossOffset : engine::Vec2()));
    return character;
}
