#include "wagon/WoodController.h"

#include "app/PlayerPrefs.h"
#include "app/Reset.h"
#include "battle/characters/MobDataManager.h"
#include "battle/stage/PlayCounters.h"
#include "battle/stage/StageController.h"
#include "engine/core/Format.h"
#include "items/data/UserResourceManager.h"
#include "purchase/ads/AdController.h"
#include "stats/CollectStatManager.h"
#include "wagon/FunctionBuffController.h"

namespace {

const ResetAtRestart reset(Reset::Managers, [] { WoodController::getInstance()->dailyReset(); });

constexpr int kWhole = 10000;

FloatsInteger raised(const FloatsInteger& amount, std::int64_t rate) { return amount * (kWhole + rate) / kWhole; }

FloatsInteger withBonus(const FloatsInteger& wood)
{
    return raised(wood, CollectStatManager::getInstance()->getStatRate(UserResourceManager::getItemCollectType(ItemCategory::Wood)));
}

void save(const WoodController::Unreported& unreported)
{
    PlayerPrefs::getInstance()->setForKey(PlayCounters::kWood, unreported.wood.toSimpleString());
    PlayerPrefs::getInstance()->setForKey(PlayCounters::kWoodTimes, unreported.times);
}

void saveAtOnce(const WoodController::Unreported& unreported)
{
    auto* saved = PlayerPrefs::getInstance();
    if (unreported.times > 0) {
        save(unreported);
    } else {
        saved->resetKeyData(PlayCounters::kWood);
        saved->resetKeyData(PlayCounters::kWoodTimes);
    }
    saved->saveLocalData();
}

WoodController::Unreported without(const WoodController::Unreported& all, const WoodController::Unreported& part)
{
    return {all.wood > part.wood ? all.wood - part.wood : FloatsInteger(), std::max(all.times - part.times, 0)};
}

}  // namespace

void WoodController::start()
{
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
    FloatsInteger wood = withBonus(load_) * FloatsInteger(engine::format("%.1f", buffs->getGameSpeed()));
    if (const auto* buff = buffs->getActiveData(FunctionBuffType::Wood)) wood = raised(wood, std::int64_t(buff->FunctionDetails * kWhole));

    // Only whole wood can be saved and reported: the rest waits for the next load.
    const FloatsInteger gathered = wood + fraction_;
    wood = FloatsInteger(gathered.toSimpleString());
    fraction_ = gathered - wood;

    const Unreported before = getUnreported();
    save({before.wood + wood, before.times + 1});
    UserResourceManager::getInstance()->addUserRes(ItemId::Wood, ItemCategory::Wood, wood);
}

FloatsInteger WoodController::getWoodByHighZone(bool withCollectionBonus) const
{
    const auto* zone = StageController::getInstance()->getHighStageData();
    if (!zone) return {};
    const auto monsters = MobDataManager::getMobDataList(DB::Enums::MobType::Wave, zone->MobSettingId);
    const auto* stat = monsters.empty() ? nullptr : monsters.front()->Stat;
    if (!stat) return {};
    const FloatsInteger load = MobDataManager::getGrowth(stat->WoodFactor, zone->ZoneNum) * stat->WoodDrop;
    return withCollectionBonus ? withBonus(load) : load;
}

FloatsInteger WoodController::getWoodAdReward(bool withCollectionBonus) const
{
    const auto* ad = AdController::getInstance()->getAdDataByType(AdType::Wagon);
    return ad ? getWoodByHighZone(withCollectionBonus) * ad->Quantity : 0;
}

WoodController::Unreported WoodController::getUnreported()
{
    const auto* saved = PlayerPrefs::getInstance();
    return {FloatsInteger(saved->getForKey(PlayCounters::kWood, "0")), saved->getForKey(PlayCounters::kWoodTimes, 0)};
}

WoodController::Unreported WoodController::getUnderWay() const
{
    Unreported sum;
    for (const auto& each : reports_) {
        if (const Report report = each.lock()) sum = {sum.wood + report->wood, sum.times + report->times};
    }
    return sum;
}

WoodController::Unreported WoodController::getUnsent() const { return without(getUnreported(), getUnderWay()); }

WoodController::Report WoodController::makeReport()
{
    const Report report = std::make_shared<Unreported>(getUnsent());
    std::erase_if(reports_, [](const auto& each) { return each.expired(); });
    reports_.push_back(report);
    return report;
}

void WoodController::reported(Report report) { saveAtOnce(without(getUnreported(), *report)); }

void WoodController::restoreUnderWay()
{
    if (const Unreported underWay = getUnderWay(); underWay.times > 0) saveAtOnce(underWay);
}

void WoodController::dailyReset()
{
    stop();
    fraction_.clear();
    reports_.clear();
}
