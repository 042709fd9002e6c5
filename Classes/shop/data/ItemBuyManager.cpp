#include "shop/data/ItemBuyManager.h"

#include "app/Reset.h"
#include "data/DataHelper.h"
#include "events/missions/Goals.h"
#include "net/SyncResController.h"
#include "net/V2SM.h"
#include "purchase/ads/AdController.h"
#include "shop/data/ShopDB.h"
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
constexpr const char* kKeys[] = {"Id", "BuyType", "BuyTypeCode", "PriceCategory", "ContentType", "PayType", "BoxType", "IsAdvertise"};

constexpr std::pair<int, V2Type> kBoxRequests[] = {
    {BoxType::Item, V2Type::UserBuyBox},        {BoxType::Hero, V2Type::UserBuyHeroBox},
    {BoxType::PickUp, V2Type::PickUpBuy},       {BoxType::HighGrade, V2Type::UserBuyHighGradeBox},
    {BoxType::Mileage, V2Type::UserBuyMileage},
};

DB::ShopDB& shop() { return DB::table<DB::ShopDB>(); }

}  // namespace

/// Lasts as long as one purchase.
struct ItemBuyManager::Attempt {
    ui::Wait overlay{nullptr};
};

/// A later step of this purchase, which must not act on the next one.
template <class F>
auto ItemBuyManager::whileBuying(F step)
{
    return [attempt = std::weak_ptr(running_), step](auto... answer) {
        if (!attempt.expired()) step(answer...);
    };
}

ItemBuyManager::ItemBuyManager() { dailyReset(); }

void ItemBuyManager::reset()
{
    running_.reset();
    purchase_.clear();
    log_.clear();
    done_ = {};
}

void ItemBuyManager::dailyReset()
{
    reset();
    hasPurchased = false;
    listeners_.clear();
    listeners_.push_back(Events::listen(
        kSuccessEvent, [this](const Payload&) { sendServer(); }, kListenerPriority));
    listeners_.push_back(Events::listen(
        kFailEvent, [this](const Payload&) { buyFail(); }, kListenerPriority));
}

void ItemBuyManager::setValueMapData(const ValueMap& purchase)
{
    for (const char* key : kKeys) purchase_[key] = VMHelper::getInt(purchase, key, 0);
    if (!VMHelper::cmpInt(purchase_, PriceCategory::Ad, "PriceCategory")) purchase_["IsAdvertise"] = 0;
}

void ItemBuyManager::itemRestore(const ValueMap& purchase, Done done)
{
    if (isBuying()) return;
    reset();
    setValueMapData(purchase);
    done_ = std::move(done);
}

void ItemBuyManager::itembuy(const ValueMap& purchase, Done done, const ValueMap& revenueLog)
{
    if (isBuying()) return done({{{"BuySuccess", int(Shop::Result::Failed)}}});
    itemRestore(purchase, std::move(done));
    setCreditItemBuyLogData(revenueLog);
    running_ = std::make_shared<Attempt>();
    if (getRequestKind(purchase_) == V2Type{}) return buyFail();

    const int category = VMHelper::getInt(purchase_, "PriceCategory");
    if (category == PriceCategory::Money) return buyPayment();
    category == PriceCategory::Ad ? buyAdvertise() : buyGameResource();
}

V2Type ItemBuyManager::getRequestKind(const ValueMap& purchase)
{
    if (VMHelper::cmpInt(purchase, Shop::BuyType::Box, "BuyType")) {
        for (const auto& [boxType, kind] : kBoxRequests) {
            if (VMHelper::cmpInt(purchase, boxType, "BoxType")) return kind;
        }
        return {};
    }
    if (VMHelper::cmpInt(purchase, Shop::ContentType::Contract, "ContentType")) return V2Type::ContractBuy;
    return VMHelper::cmpInt(purchase, Shop::ContentType::Pass, "ContentType") ? V2Type::DoUserBuyVIP : V2Type::UserBuy;
}

void ItemBuyManager::buyGameResource() { shop().book(purchase_) ? sendServer() : buyFail(); }

void ItemBuyManager::buyAdvertise()
{
    const auto* ad = AdController::getInstance()->getAdDataByType(VMHelper::getInt(purchase_, "IsAdvertise"));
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
    V2SM::getInstance()->send(kind, purchase_, ui::orElse(whileBuying(answered), whileBuying(unanswered)));
}

void ItemBuyManager::bought(const OwedRewards& paid)
{
    shop().keepBooking();
    const bool isByAd = AdController::getInstance()->noteView(VMHelper::getInt(purchase_, "IsAdvertise"));
    if (isByAd && VMHelper::cmpInt(purchase_, Shop::BuyType::Box, "BuyType")) reportGoal(GoalType::HeroesDrawn);
    onCallback(Shop::Result::Bought, paid);
}

void ItemBuyManager::refused(V2Type kind, int code)
{
    purchase_["ResultCode"] = code;
    if (!DB::ShopDB::isPurseInDoubt(code)) return restore();

    const auto giveUp = whileBuying([this] {
        shop().undoBooking(false);
        buyFail();
    });
    const auto askForAds = [this, giveUp] {
        V2SM::getInstance()->send(V2Type::UserAdvertiseList, ui::orElse(whileBuying([this](int) { restore(); }), giveUp));
    };
    // A kind of request has its usual currency; tickets can stand in for that.
    auto* purse = SyncResController::getInstance();
    const auto next = ui::orElse(whileBuying(askForAds), giveUp);
    if (VMHelper::cmpInt(purchase_, PriceCategory::Ticket, "PriceCategory")) return purse->syncResource(ResType::Tickets, next);
    purse->syncResourceByV2Type(kind, next);
}

void ItemBuyManager::restore()
{
    if (VMHelper::cmpInt(purchase_, PriceCategory::Money, "PriceCategory")) return restorePayment();
    const auto end = [this](void*) { onCallback(Shop::Result::Failed); };
    shop().callbackRestore(purchase_, ui::orElse(whileBuying(end), whileBuying([this] { buyFail(); })));
}

void ItemBuyManager::buyFail()
{
    if (!isBuying()) return onCallback(Shop::Result::Failed);
    after(kFailureDelay, whileBuying([this] { onCallback(Shop::Result::Failed); }));
}

void ItemBuyManager::onCallback(int result, const OwedRewards& paid)
{
    const Done done = std::exchange(done_, {});
    running_.reset();
    done({{{"BuySuccess", result}}, paid});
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
