#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Value.h"
#include "engine/scene/Events.h"
#include "foundation/Singleton.h"
#include "items/data/OwedRewards.h"
#include "net/V2Type.h"

#include <memory>
#include <vector>

/// Every purchase runs through here, one at a time and under the waiting overlay. Each ends once, whatever happens to it.
///
/// A purchase is a map of whole numbers: "Id", "BuyType", "BuyTypeCode", "PriceCategory", "ContentType", "PayType", "BoxType" and
/// "IsAdvertise". The whole of it is handed to its request.
class ItemBuyManager : public Singleton<ItemBuyManager> {
public:
    /// What a buyer hears: "BuySuccess" is a Shop::Result.
    struct Result : engine::ValueMap {
        OwedRewards paid;  ///< of a chest, for which the buyer has a show of his own
    };
    using Done = engine::Callback<void(const Result& result)>;

    // The price has been paid on the device, or can't be.
    static constexpr const char* kSuccessEvent = "item.buy.success";
    static constexpr const char* kFailEvent = "item.buy.fail";

    ItemBuyManager();

    /// Fails at once while another is under way.
    void itembuy(const engine::ValueMap& purchase, Done done, const engine::ValueMap& revenueLog = {});
    void itemRestore(const engine::ValueMap& purchase, Done done);  ///< only notes what the store names, unless one is under way
    bool isBuying() const { return running_ != nullptr; }
    static GameServer::V2Type getRequestKind(const engine::ValueMap& purchase);  ///< {} for a box of an unknown type

    void buyFail();  ///< ends it as failed, a moment later
    void onCallback(int result, const OwedRewards& paid = {});
    static void showHelpPopup();

    // Real money (purchase/ItemBuyPayment.cpp). That road ends in onCallback() or buyFail().
    void buyPayment();
    void restorePayment();
    static engine::ValueMap addWalletRecord2(engine::ValueMap purchase, const std::string& orderId);  ///< marks it as paid by that order
    void purchaseDoUserBuy(const engine::ValueMap& purchase, engine::Callback<void(int code)> done);  ///< apart from the running one
    void addWalletRecord(const engine::ValueMap& receipt);  ///< the road by a receipt, for a store that takes no orders
    void sendCreditItemBuyLog() const;
    void setCreditItemBuyLogData(engine::ValueMap log) { log_ = std::move(log); }

    void reset();  ///< forgets the purchase without a word to its buyer
    void dailyReset();

    bool hasPurchased = false;  ///< ever, with real money

private:
    struct Attempt;

    void setValueMapData(const engine::ValueMap& purchase);
    void buyGameResource();
    void buyAdvertise();
    void sendServer();
    void bought(const OwedRewards& paid);
    void refused(GameServer::V2Type kind, int code);
    void restore();
    template <class F>
    auto whileBuying(F step);

    engine::ValueMap purchase_;
    engine::ValueMap log_;  ///< "EventName", "Price" and "CurrencyCode", for the revenue's analytics
    Done done_;
    std::shared_ptr<Attempt> running_;
    std::vector<engine::Subscription> listeners_;
};
