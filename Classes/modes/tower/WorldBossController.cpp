/*
 * Runs the world boss fight's score and the monsters' growing attack, and looks up boss data for
 * the one being fought or for a given id. Each hit goes through addScore, which feeds two sums:
 * the total for the listener and the result, and the damage since the last berserk. When the
 * second reaches its threshold, the registered monsters get a higher attack. beginPlay has to come
 * before the first hit, since it clears both sums.
 */
#include "modes/tower/WorldBossController.h"

#include "app/Reset.h"
#include "battle/characters/CharBaseStat.h"
#include "battle/characters/CharObject.h"
#include "data/DataHelper.h"
#include "engine/core/Format.h"
#include "modes/tower/WorldBossDB.h"

using namespace DB::Struct::WorldBoss;

namespace {

const ResetAtRestart resetAtRestart(Reset::Managers, [] { WorldBossController::getInstance()->clearAll(); });

DB::WorldBossDB& bosses() { return DB::table<DB::WorldBossDB>(); }

}  // namespace

UserWorldBossData* WorldBossController::getUserData() const { return bosses().getRecord(); }

int WorldBossController::getCurrentBossId() const { return getUserData() ? getUserData()->WorldBossId : 0; }

std::vector<UIData*> WorldBossController::getUIDataList() const { return bosses().getUIDataList(); }

const UIData* WorldBossController::getUIData(int worldBossId) const { return bosses().getUIData(resolve(worldBossId)); }

const InfoData* WorldBossController::getInfoData(int worldBossId) const { return bosses().getInfoData(resolve(worldBossId)); }

const MobStatData* WorldBossController::getMobStatData(int mobId) const
{
    const MobData* mob = bosses().getMobData(mobId);
    return mob ? mob->Stat : nullptr;
}

std::vector<const MobData*> WorldBossController::getMobDataList(int worldBossId) const
{
    return bosses().getMobDataList(resolve(worldBossId));
}

void WorldBossController::beginPlay(Done done)
{
    resetScore();
    bosses().callbackBeginWorldBoss([done](UserWorldBossData*) { done(); });
}

void WorldBossController::addSpawnMobObject(CharObject* mob)
{
    // A monster listed twice would be raised twice by goBerserk.
    if (mob && std::ranges::count(spawnMobObjects_, mob) == 0) spawnMobObjects_.push_back(mob);
}

/// The first monster's row applies to all. Damage beyond its threshold isn't carried over.
void WorldBossController::addScore(const FloatsInteger& damage)
{
    const auto mobs = getMobDataList();
    const MobStatData* rule = mobs.empty() ? nullptr : mobs.front()->Stat;
    // With a threshold of 1000, hits of 600 and 700 make 1300: the monsters go berserk once, this
    // sum restarts at 0 and the total stays 1300. A single hit of 3500 also raises them only once.
    berserkDamage_ += damage;
    if (rule && berserkDamage_ >= rule->BerserkFactor) goBerserk(rule->BerserkRate);

    totalScore_ += damage;
    // The listener gets the running total, not the single hit.
    if (scoreListener_) scoreListener_->addScore(totalScore_);
}

void WorldBossController::goBerserk(float rate)
{
    berserkDamage_.clear();
    // The rate passes through text with five decimals, so 0.123456 counts as 0.12346. An attack of
    // 1000 at a rate of 0.1 is set to 1100.
    const FloatsInteger rise(engine::format("%.05f", rate));
    for (CharObject* mob : spawnMobObjects_)
        mob->getBaseStat()->changeStat(STAT::Group::CharBase, STAT::Attack, mob->getPlayAd() + mob->getPlayAd() * rise, true);
}

void WorldBossController::endPlay(const FloatsInteger& damage, Done done)
{
    bosses().callbackEndWorldBoss(damage.toStrJSON(), [done](UserWorldBossData*) { done(); });
}

void WorldBossController::resetScore()
{
    totalScore_.clear();
    berserkDamage_.clear();
}

void WorldBossController::clearAll()
{
    // The listener stays registered; only the sums and the monsters go.
    resetScore();
    clearSpawnMobObject();
}
