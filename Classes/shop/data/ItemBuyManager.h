#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Value.h"
#include "engine/scene/Events.h"
#include "foundation/Singleton.h"
#include "net/ServerAnswer.h"
#include "net/V2Type.h"
#include "shop/data/Purchase.h"

#include <memory>
#include <vector>

namespace ui {
class Wait;
}

/// Every purchase runs through here, one at a time and under the waiting overlay. Each ends exactly once, whatever happens.
class ItemBuyManager : public Singleton<ItemBuyManager> {
public:
    using Purchase = Shop::Purchase;
    using Done = AnswerCallback;  ///< gets a Shop::Result, and a chest's prize for the buyer to show in its own way

    // Sent when the price was paid on the device, or when it can't be paid.
    static constexpr const char* kSuccessEvent = "item.buy.success";
    static constexpr const char* kFailEvent = "item.buy.fail";

    ItemBuyManager();

    /// Fails at once if another purchase is running.
    void itembuy(const Purchase& purchase, Done done, const engine::ValueMap& revenueLog = {});
    void itemRestore(const Purchase& purchase, Done done);  ///< only remembers a purchase reported by the store, unless another is running
    bool isBuying() const { return running_ != nullptr; }
    static GameServer::V2Type getRequestKind(const Purchase& purchase);  ///< {} for a box of an unknown type

    void buyFail();                               ///< ends the purchase as failed, a moment later
    void onCallback(const ServerAnswer& result);  ///< tells the player about a failure, unless an ad was to pay
    static void showHelpPopup();

    // Real money (purchase/ItemBuyPayment.cpp). This way also ends in onCallback() or buyFail().
    void buyPayment();
    void restorePayment();
    static Purchase addWalletRecord2(Purchase purchase, const std::string& orderId);          ///< marks it as paid by that order
    void purchaseDoUserBuy(const Purchase& purchase, engine::Callback<void(int code)> done);  ///< independent of the running purchase
    void addWalletRecord(const engine::ValueMap& receipt);  ///< the way with a receipt, for a store without orders
    void sendCreditItemBuyLog() const;
    void setCreditItemBuyLogData(engine::ValueMap log) { log_ = std::move(log); }

    void reset();  ///< forgets the purchase without telling its buyer
    void dailyReset();

    bool hasPurchased = false;  ///< ever, with real money

private:
    void buyGameResource();
    void buyAdvertise();
    void sendServer();
    void bought(const OwedRewards& prize);
    void refused(GameServer::V2Type kind, int code);
    void restore(int code);
    template <class F>
    auto whileBuying(F step);

    Purchase purchase_;
    engine::ValueMap log_;  ///< "EventName", "Price" and "CurrencyCode", for revenue analytics
    Done done_;
    std::shared_ptr<ui::Wait> running_;
    std::vector<engine::Subscription> listeners_;
};
