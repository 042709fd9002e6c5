#include "shop/data/ItemBuyManager.h"

#include "app/Reset.h"
#include "data/DataHelper.h"
#include "events/missions/Goals.h"
#include "net/SyncResController.h"
#include "net/V2SM.h"
#include "purchase/ads/AdController.h"
#include "shop/data/ShopDB.h"
#include "ui/SimpleNotification.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;
using GameServer::V2Type;
using Shop::BoxType;
using Shop::PriceCategory;

namespace {

const ResetAtRestart resetAtRestart(Reset::Managers, [] { ItemBuyManager::getInstance()->dailyReset(); });

constexpr double kFailureDelay = 0.5;
constexpr int kListenerPriority = 2;

constexpr std::pair<int, V2Type> kBoxRequests[] = {
    {BoxType::Item, V2Type::UserBuyBox},        {BoxType::Hero, V2Type::UserBuyHeroBox},
    {BoxType::PickUp, V2Type::PickUpBuy},       {BoxType::HighGrade, V2Type::UserBuyHighGradeBox},
    {BoxType::Mileage, V2Type::UserBuyMileage},
};

DB::ShopDB& shop() { return DB::table<DB::ShopDB>(); }

}  // namespace

/// Wraps a later step of this purchase, so that it can't act on the next one.
template <class F>
auto ItemBuyManager::whileBuying(F step)
{
    return [overlay = std::weak_ptr(running_), step](auto... answer) {
        if (!overlay.expired()) step(answer...);
    };
}

ItemBuyManager::ItemBuyManager() { dailyReset(); }

void ItemBuyManager::reset()
{
    running_.reset();
    purchase_ = {};
    log_.clear();
    done_ = {};
}

void ItemBuyManager::dailyReset()
{
    reset();
    hasPurchased = false;
    listeners_.clear();
    listeners_.push_back(Events::listen(kSuccessEvent, [this](const Payload&) { sendServer(); }, kListenerPriority));
    listeners_.push_back(Events::listen(kFailEvent, [this](const Payload&) { buyFail(); }, kListenerPriority));
}

void ItemBuyManager::itemRestore(const Purchase& purchase, Done done)
{
    if (isBuying()) return;
    reset();
    purchase_ = purchase;
    if (purchase.priceCategory != PriceCategory::Ad) purchase_.adType = AdType::None;
    done_ = std::move(done);
}

void ItemBuyManager::itembuy(const Purchase& purchase, Done done, const ValueMap& revenueLog)
{
    if (isBuying()) return done(Shop::Result::Failed);
    itemRestore(purchase, std::move(done));
    setCreditItemBuyLogData(revenueLog);
    running_ = std::make_shared<ui::Wait>(nullptr);
    if (getRequestKind(purchase_) == V2Type{}) return buyFail();
    if (purchase_.priceCategory == PriceCategory::Money) return buyPayment();
    purchase_.priceCategory == PriceCategory::Ad ? buyAdvertise() : buyGameResource();
}

V2Type ItemBuyManager::getRequestKind(const Purchase& purchase)
{
    if (purchase.buyType == Shop::BuyType::Box) {
        for (const auto& [boxType, kind] : kBoxRequests) {
            if (purchase.boxType == boxType) return kind;
        }
        return {};
    }
    if (purchase.contentType == Shop::ContentType::Contract) return V2Type::ContractBuy;
    return purchase.contentType == Shop::ContentType::Pass ? V2Type::DoUserBuyVIP : V2Type::UserBuy;
}

void ItemBuyManager::buyGameResource() { shop().book(purchase_) ? sendServer() : buyFail(); }

void ItemBuyManager::buyAdvertise()
{
    const auto* ad = AdController::getInstance()->getAdDataByType(purchase_.adType);
    if (!ad) return buyFail();
    const auto watched = [this](int adType) {
        if (adType == AdType::None || !shop().bookForAd(purchase_)) return buyFail();
        sendServer();
    };
    AdController::getInstance()->showAd(AdPlatform::Host, ad->AdvType,
                                        ui::orElse(whileBuying(watched), whileBuying([this] { buyFail(); })));
}

void ItemBuyManager::sendServer()
{
    if (!isBuying()) return;
    const V2Type kind = getRequestKind(purchase_);
    const auto answered = [this, kind](const ServerAnswer& answer) { answer == 0 ? bought(answer.rewards) : refused(kind, answer); };
    const auto unanswered = [this] {
        shop().undoBooking(true);
        buyFail();
    };
    V2SM::getInstance()->send(kind, purchase_.toMap(), ui::orElse(whileBuying(answered), whileBuying(unanswered)));
}

void ItemBuyManager::bought(const OwedRewards& prize)
{
    shop().keepBooking();
    const bool isByAd = AdController::getInstance()->noteView(purchase_.adType);
    // In addition to the hero already counted for the answer: the server also counts a draw paid with an ad twice.
    if (isByAd && purchase_.buyType == Shop::BuyType::Box) reportGoal(GoalType::HeroesDrawn);
    onCallback({Shop::Result::Bought, prize});
}

void ItemBuyManager::refused(V2Type kind, int code)
{
    if (!DB::ShopDB::isPurseInDoubt(code)) return restore(code);

    const auto giveUp = whileBuying([this] {
        shop().undoBooking(false);
        buyFail();
    });
    const auto askForAds = [this, giveUp, code] {
        V2SM::getInstance()->send(V2Type::UserAdvertiseList, ui::orElse(whileBuying([this, code](int) { restore(code); }), giveUp));
    };
    // Each kind of request has its usual currency, but tickets can replace it.
    auto* purse = SyncResController::getInstance();
    const auto next = ui::orElse(whileBuying(askForAds), giveUp);
    if (purchase_.priceCategory == PriceCategory::Ticket) return purse->syncResource(ResType::Tickets, next);
    purse->syncResourceByV2Type(kind, next);
}

void ItemBuyManager::restore(int code)
{
    if (purchase_.priceCategory == PriceCategory::Money) return restorePayment();
    const auto end = [this] { onCallback(Shop::Result::Failed); };
    shop().undoRefused(purchase_, code, ui::orElse(whileBuying(end), whileBuying([this] { buyFail(); })));
}

void ItemBuyManager::buyFail()
{
    if (!isBuying()) return onCallback(Shop::Result::Failed);
    after(kFailureDelay, whileBuying([this] { onCallback(Shop::Result::Failed); }));
}

void ItemBuyManager::onCallback(const ServerAnswer& result)
{
    const Done done = std::exchange(done_, {});
    const bool isToBeTold = isBuying() && result == Shop::Result::Failed && purchase_.priceCategory != PriceCategory::Ad;
    running_.reset();
    if (isToBeTold) SimpleNotification::showNoti(text("ui_0064_18"));
    done(result);
}

void ItemBuyManager::showHelpPopup()
{
    auto* notice = PopupCreator::createBasicNoticePopup(1, text("ui_0137"), text("ui_0137_01"), {}, false);
    if (!notice) return;
    notice->enabledBackgroundEvent(false);
    notice->setButton(ButtonPoint::Middle, {}, text("ui_0036"), true, ButtonLook::Green + ButtonLook::Big);
    notice->onButton(ButtonPoint::Middle, [notice] {
        if (auto* help = PopupCreator::createPopup("PopupHelp")) help->setBackgroundOpacity(0.5f);
        notice->closePopup();
    });
}
