#include "purchase/packs/FirstChargeRewardController.h"

#include "app/Renewal.h"
#include "app/Reset.h"
#include "app/Texts.h"
#include "app/TimeManager.h"
#include "data/DataHelper.h"
#include "engine/core/JsonText.h"
#include "menu/SideMenuOffer.h"
#include "menu/UIMenuNoticeController.h"
#include "shop/data/ShopAssistant.h"
#include "shop/data/ShopDB.h"
#include "ui/Request.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int kUnlockInfo = 11001, kClaimDay = 11002;
constexpr std::int64_t kDay = 86400;

FirstChargeRewardController& packs() { return *FirstChargeRewardController::getInstance(); }

const ResetAtRestart atRestart(Reset::Managers, [] { packs().reset(); });
const RenewAt days(Turn::Minute, [] { packs().checkDays(); });  // each day begins at the hour of the purchase
const SideMenuOffer firstCharge(SideMenu::FirstCharge, [] { return packs().hasOffers() && !packs().isClaimedAllFirstChargeRewards(); });
const SideMenuOffer valuePack(SideMenu::ValuePack, [] { return packs().hasOffers() && !packs().isClaimedAllSuperValueRewards(); });

}  // namespace

// --- Data from the server

void FirstChargeRewardController::setFirstChargeRewardCfg(const json::Value& list)
{
    rewards_.clear();
    for (const auto& day : json::items(list))
        rewards_.push_back({json::getInt(day, "Type"), json::getInt(day, "Id"), json::getInt(day, "Day"), offers::readRewards(day)});

    if (!listeners_.empty()) return;
    listeners_.push_back(offers::onAnswer(kUnlockInfo, [this](const json::Value& data) { onUnlockInfoReply(data); }));
    listeners_.push_back(offers::onAnswer(kClaimDay, [](const json::Value& data) {
        offers::grantClaimed(data);
        askUnlockInfo(offers::Wait::UnderOverlay);
    }));
    listeners_.push_back(Events::listen(offers::kLateOrderEvent, [](const Payload&) { askUnlockInfo(); }));
    askUnlockInfo();
}

void FirstChargeRewardController::askUnlockInfo(offers::Wait wait) { offers::ask(kUnlockInfo, wait); }

void FirstChargeRewardController::onUnlockInfoReply(const json::Value& data)
{
    unlockInfos_.clear();
    for (const auto& pack : json::items(json::member(data, "List"))) {
        unlockInfos_.push_back({json::getInt(pack, "Id"), json::getInt(pack, "Type"), json::getInt(pack, "RewardState"),
                                json::getInt64(pack, "ActivateTimestamp")});
    }
    openDays_ = countOpenDays();
    Events::send(kChangedEvent);
    if (isClaimedAllFirstChargeRewards()) offers::removeButton(SideMenu::FirstCharge);
    if (isClaimedAllSuperValueRewards()) offers::removeButton(SideMenu::ValuePack);
    checkNotice();
}

// --- The days

offers::Rewards FirstChargeRewardController::getRewards(int type, int day) const
{
    const auto found = std::ranges::find_if(rewards_, [=](const DayReward& each) { return each.Type == type && each.Day == day; });
    return found == rewards_.end() ? offers::Rewards() : found->Reward;
}

const FirstChargeRewardController::UnlockInfo* FirstChargeRewardController::getUnlockInfoByType(int type) const
{
    const auto found = std::ranges::find(unlockInfos_, type, &UnlockInfo::Type);
    return found == unlockInfos_.end() ? nullptr : &*found;
}

bool FirstChargeRewardController::getRewardIsUnlockByTypeAndDay(int type, int day) const
{
    const UnlockInfo* pack = getUnlockInfoByType(type);
    return pack && (day == 1 || TimeManager::getInstance()->getTimeStamp() - (day - 1) * kDay > pack->ActivateTimestamp);
}

bool FirstChargeRewardController::isRewardClaimed(int type, int day) const
{
    const UnlockInfo* pack = getUnlockInfoByType(type);
    return pack && (pack->RewardState >> day & 1);
}

int FirstChargeRewardController::getCanClaimDay(int type) const
{
    const auto* pack = std::ranges::find(kLoginPacks, type, &LoginPack::type);
    for (int day = 1; pack != std::end(kLoginPacks) && day <= pack->days; ++day) {
        if (getRewardIsUnlockByTypeAndDay(type, day) && !isRewardClaimed(type, day)) return day;
    }
    return 0;
}

std::int64_t FirstChargeRewardController::getSecondsToNextGift(int type) const
{
    const auto* pack = std::ranges::find(kLoginPacks, type, &LoginPack::type);
    const UnlockInfo* bought = getUnlockInfoByType(type);
    if (!bought || pack == std::end(kLoginPacks) || getCanClaimDay(type) != 0) return 0;
    for (int day = 2; day <= pack->days; ++day) {
        const std::int64_t left = bought->ActivateTimestamp + (day - 1) * kDay - TimeManager::getInstance()->getTimeStamp();
        if (left >= 0) return left + 1;
    }
    return 0;
}

bool FirstChargeRewardController::isClaimedAll(std::span<const LoginPack> packs) const
{
    for (const LoginPack& pack : packs) {
        for (int day = 1; day <= pack.days; ++day) {
            if (!isRewardClaimed(pack.type, day)) return false;
        }
    }
    return true;
}

bool FirstChargeRewardController::isNeedNotice(std::span<const LoginPack> packs) const
{
    return std::ranges::any_of(packs, [this](const LoginPack& pack) { return getCanClaimDay(pack.type) > 0; });
}

void FirstChargeRewardController::checkNotice() const
{
    UIMenuNoticeController::getInstance()->setNotice(int(SideMenu::FirstCharge), isNeedNotice(kFirstChargePacks));
    UIMenuNoticeController::getInstance()->setNotice(int(SideMenu::ValuePack), isNeedNotice(kValuePacks));
}

std::int64_t FirstChargeRewardController::countOpenDays() const
{
    return std::ranges::count_if(rewards_, [this](const DayReward& day) { return getRewardIsUnlockByTypeAndDay(day.Type, day.Day); });
}

void FirstChargeRewardController::checkDays()
{
    const std::int64_t open = countOpenDays();
    if (std::exchange(openDays_, open) == open) return;
    Events::send(kChangedEvent);
    checkNotice();
}

// --- The player's actions

void FirstChargeRewardController::buy(int shopId, Callback<void()> bought)
{
    const auto* product = DB::table<DB::ShopDB>().getShopDataById(shopId);
    if (!product) return;
    ShopAssistant::buy(Shop::Purchase::of(*product), [bought](int result) {
        if (result == Shop::Result::Failed) return;
        bought();
        askUnlockInfo();
    });
}

void FirstChargeRewardController::claim(int type, int day) const
{
    if (!getRewardIsUnlockByTypeAndDay(type, day) || isRewardClaimed(type, day)) return;
    ui::requestCommand(kClaimDay, json::object({{"Id", getUnlockInfoByType(type)->Id}, {"Day", day}}));
}
