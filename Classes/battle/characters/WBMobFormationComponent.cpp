/*
 * Spawns the world boss's monsters from the list that WorldBossController supplies, and registers
 * each one there as well as with the spawner. Both records must be cleared together, which is why
 * resetSpawnMonsters() and onRemove() also clear the controller's. The stats come straight from
 * the row, with no zone or wave scaling, apart from health, which is replaced.
 */
#include "battle/characters/WBMobFormationComponent.h"

#include "battle/characters/CharBaseStat.h"
#include "battle/characters/MobDataManager.h"
#include "foundation/FindComponent.h"
#include "modes/tower/WorldBossController.h"

namespace {

const ComponentClass<WBMobFormationComponent> componentClass("WBMobFormationComponent");

// Kept as text because the exponent is far beyond what a double can hold; FloatsInteger takes it
// from there.
constexpr std::string_view kEndlessHealth = "1000000E+999999";

std::vector<const DB::Struct::WorldBoss::MobData*> getSpawnMonsters()
{
    auto mobs = WorldBossController::getInstance()->getMobDataList();
    // Stat is dereferenced in the spawn loop, and the waiting count uses this same filtered list.
    std::erase_if(mobs, [](const auto* mob) { return !mob->Stat; });
    return mobs;
}

}  // namespace

void WBMobFormationComponent::resetSpawnMonsters()
{
    resetSpawned();
    WorldBossController::getInstance()->clearSpawnMobObject();
}

void WBMobFormationComponent::addSpawnMonstersCount() { waitFor(getSpawnMonsters().size()); }

void WBMobFormationComponent::reloadSpawnMonsters(int, int)
{
    for (const auto* mob : getSpawnMonsters()) {
        CharObject* character = takeCharacter(CharType(mob->CharType), {.charId = mob->MobId,
                                                                        .grade = 1,
                                                                        .level = 1,
                                                                        .elementType = mob->ElementType,
                                                                        .attackType = mob->AttackType,
                                                                        .attackRange = mob->AttackRange,
                                                                        .position = mob->PositionId});
        if (!character) return;
        WorldBossController::getInstance()->addSpawnMobObject(character);
        character->setEnabledActiveHoly(true);
        character->setMotion(mob->Motion);
        character->setSkin(mob->Skin);
        character->setScale(mob->Resize);

        auto stats = MobDataManager::getStats(*mob->Stat);
        stats[STAT::Health] = FloatsInteger(kEndlessHealth);
        character->getBaseStat()->initStat(stats);
        character->spawn(getPosition(mob->PositionId));
    }
    // Runs after the loop so that skills are loaded with the whole group on the field.
    for (CharObject* character : getLiving()) character->reloadSkills();
}

void WBMobFormationComponent::onRemove()
{
    // The controller is a singleton and outlives this component, so its list of characters is
    // emptied here.
    WorldBossController::getInstance()->clearSpawnMobObject();
    MonsterSpawner::onRemove();
}
