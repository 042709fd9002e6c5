/*
 * Pays out wood while a stage runs and keeps count of what has yet to be reported. start() fixes
 * the size of one load, collectWood() pays that load per call, and stop() ends it, so a call
 * outside the pair pays nothing. A payment goes both to the player's resources and, added up, to
 * the preferences, where getUnreported() reads it. The fraction left over stays through stop() and
 * start(), until dailyReset().
 */
#include "wagon/WoodController.h"

#include "app/PlayerPrefs.h"
#include "app/Reset.h"
#include "battle/characters/MobDataManager.h"
#include "battle/stage/PlayCounters.h"
#include "battle/stage/StageController.h"
#include "engine/core/Format.h"
#include "items/data/UserResourceManager.h"
#include "purchase/ads/AdController.h"
#include "wagon/buffs/FunctionBuffController.h"

namespace {

const ResetAtRestart reset(Reset::Managers, [] { WoodController::getInstance()->dailyReset(); });

FloatsInteger withBonus(const FloatsInteger& wood)
{
    return UserResourceManager::getInstance()->addUserResIsBuff(ItemCategory::Wood, wood);
}

void save(const WoodController::Unreported& unreported)
{
    PlayerPrefs::getInstance()->setForKey(PlayCounters::kWood, unreported.wood.toSimpleString());
    PlayerPrefs::getInstance()->setForKey(PlayCounters::kWoodTimes, unreported.times);
}

}  // namespace

void WoodController::start()
{
    // Kept without the collection bonus, because collectWood() adds it at payment; taking it here
    // too would count it twice.
    load_ = getWoodByHighZone(false);
    started_ = true;
}

void WoodController::stop()
{
    started_ = false;
    load_.clear();
}

void WoodController::collectWood()
{
    if (!started_) return;
    const auto* buffs = FunctionBuffController::getInstance();
    // A load of 10 at speed 1.5 and a buff share of 0.2 gives 15, then 18.
    FloatsInteger wood =
        buffs->raise(FunctionBuffType::Wood, withBonus(load_) * FloatsInteger(engine::format("%.1f", buffs->getGameSpeed())));

    // Only whole wood can be saved and reported: the rest waits for the next load.
    const FloatsInteger gathered = wood + fraction_;
    wood = FloatsInteger(gathered.toSimpleString());
    // With 12.7 gathered, 12 is paid and 0.7 stays.
    fraction_ = gathered - wood;

    const Unreported before = getUnreported();
    // The count rises by one even when the whole part is zero.
    save({before.wood + wood, before.times + 1});
    UserResourceManager::getInstance()->addUserRes(ItemId::Wood, ItemCategory::Wood, wood);
}

FloatsInteger WoodController::getWoodByHighZone(bool withCollectionBonus) const
{
    const auto* zone = StageController::getInstance()->getHighStageData();
    if (!zone) return {};
    // The first monster of the zone's wave stands for the whole zone.
    const auto monsters = MobDataManager::getMobDataList(DB::Enums::MobType::Wave, zone->MobSettingId);
    const auto* stat = monsters.empty() ? nullptr : monsters.front()->Stat;
    if (!stat) return {};
    const FloatsInteger load = MobDataManager::getGrowth(stat->WoodFactor, zone->ZoneNum) * stat->WoodDrop;
    return withCollectionBonus ? withBonus(load) : load;
}

FloatsInteger WoodController::getWoodAdReward(bool withCollectionBonus) const
{
    const auto* ad = AdController::getInstance()->getAdDataByType(AdType::Wagon);
    // The quantity counts loads: 100 of them at 50 wood pay 5000.
    return ad ? getWoodByHighZone(withCollectionBonus) * ad->Quantity : 0;
}

WoodController::Unreported WoodController::getUnreported()
{
    const auto* saved = PlayerPrefs::getInstance();
    return {FloatsInteger(saved->getForKey(PlayCounters::kWood, "0")), saved->getForKey(PlayCounters::kWoodTimes, 0)};
}

void WoodController::dailyReset()
{
    // The preferences are left alone, so unreported wood outlasts the reset.
    stop();
    fraction_.clear();
}
