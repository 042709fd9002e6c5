#include "wagon/WoodController.h"

#include "app/PlayerPrefs.h"
#include "app/Reset.h"
#include "engine/core/Format.h"
#include "engine/core/Pending.h"
#include "items/data/UserResourceManager.h"
#include "stats/CollectStatManager.h"
#include "wagon/FunctionBuffController.h"

namespace {

const ResetAtRestart reset(Reset::Managers, [] { WoodController::getInstance()->dailyReset(); });

constexpr std::string_view kWoodKey = "local.save.wood";
constexpr std::string_view kTimesKey = "local.save.wood_times";
constexpr int kWhole = 10000;

FloatsInteger raised(const FloatsInteger& amount, std::int64_t rate) { return amount * (kWhole + rate) / kWhole; }

FloatsInteger withBonus(const FloatsInteger& wood)
{
    return raised(wood, CollectStatManager::getInstance()->getStatRate(UserResourceManager::getItemCollectType(ItemCategory::Wood)));
}

void save(const WoodController::Unreported& unreported)
{
    PlayerPrefs::getInstance()->setForKey(kWoodKey, unreported.wood.toSimpleString());
    PlayerPrefs::getInstance()->setForKey(kTimesKey, unreported.times);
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

    const Unreported before = getUnreported();
    save({before.wood + wood, before.times + 1});
    UserResourceManager::getInstance()->addUserRes(ItemId::Wood, ItemCategory::Wood, wood);
}

FloatsInteger WoodController::getWoodByHighZone(bool) const
{
    PENDING("the monsters of the highest zone");
    return {};
}

FloatsInteger WoodController::getWoodAdReward(bool) const
{
    PENDING("the ad's row");
    return {};
}

WoodController::Unreported WoodController::getUnreported()
{
    const auto* saved = PlayerPrefs::getInstance();
    return {FloatsInteger(saved->getForKey(kWoodKey, "0")), saved->getForKey(kTimesKey, 0)};
}

void WoodController::reported(const Unreported& sent)
{
    const Unreported now = getUnreported();
    if (now.times > sent.times && now.wood > sent.wood) return save({now.wood - sent.wood, now.times - sent.times});

    auto* saved = PlayerPrefs::getInstance();
    saved->resetKeyData(kWoodKey);
    saved->resetKeyData(kTimesKey);
    saved->saveLocalData();
}
