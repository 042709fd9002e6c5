#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Json.h"
#include "engine/scene/Events.h"
#include "engine/scene/Timing.h"
#include "foundation/Singleton.h"

#include <map>
#include <set>
#include <string>
#include <vector>

namespace DB::Struct {

/// A product as the phone's store knows it.
struct IAPData {
    std::string productId;
    std::string title;
    std::string description;  ///< the price, as the player reads it
    double originPrice = 0;   ///< in whole units
    std::string currencyCode;
    std::string price;
    int shopId = 0;  ///< of the shop's row that shows it
};

}  // namespace DB::Struct

/// Purchases with real money, through the phone's store. README.md tells an order's way, and why it pays once.
class IAPController : public Singleton<IAPController> {
public:
    void initIAP();  ///< the store's side gets ready

    // The store's products. Records last as long as the program: shop rows point to them.
    DB::Struct::IAPData* getProductData(const std::string& productId);
    void addIAPData(DB::Struct::IAPData product);  ///< the first of an id holds, until loadIAP()
    void loadIAP();                                ///< asks for them again
    void syncIAPDataAry();                         ///< hands them all to the shop

    void itemBuy(int shopId);  ///< for ItemBuyManager's purchase, which it ends
    void purchaseSync();       ///< once logged in: asks store and server for orders that are paid and have brought nothing

    // What the store says.
    void onPurchaseComplete(const std::string& orderId);
    void onPurchaseFail();                                                                    ///< or cancelled
    void onProductNamed(std::string productCode) { namedProduct_ = std::move(productCode); }  ///< of an unfinished order to come

    int getTotalPay() const { return totalPay_; }
    void setTotalPay(int total) { totalPay_ = total; }

    void reset();  ///< the next purchaseSync() finds again what is paid and not finished

private:
    /// How far an order has come. Until its goods are granted, the store keeps what is paid, and names it again at the next start.
    enum class State {
        Placed,    ///< may be paid at any time, also after the store has said that it failed
        Paid,      ///< says the store, and the server is being told
        Reported,  ///< the server knows, and is being asked for the goods
        Granted,
        Refused,  ///< paid for, but has brought nothing so far
    };
    struct Order {
        State state = State::Placed;
        int shopId = 0;  ///< unknown for an order of an earlier run, until the server tells
        std::string productId = {};
        std::string payment = {};  ///< what the store is asked for
        bool isHelpOffered = false;

        bool isOnItsWay() const { return state == State::Paid || state == State::Reported; }
    };

    void advance(const std::string& id, State next);

    void addEventListener();
    void onOrderPlaced(int shopId, const engine::json::Value& placed);
    void reportPayment(const std::string& id);
    void onPaymentReported(const std::string& id, int code, const engine::json::Value& known);
    void askForGoods(const std::string& id);
    void sendCommand(int command, const std::string& data, engine::Callback<void(int code, const engine::json::Value& order)> done);
    void releaseBuyer(bool hasPaid);
    void tellBuyer(float pause, engine::Callback<void()> word);

    std::map<std::string, DB::Struct::IAPData> products_;
    std::set<std::string> outdated_;
    int totalPay_ = 0;

    std::map<std::string, Order> orders_;  // by id, since the login
    std::string buyersOrder_;              // the one that a buyer waits for
    engine::Timer buyersTimer_;
    std::string namedProduct_;
    std::string answer_;                           // the order in the last command's answer
    std::vector<engine::Subscription> listeners_;  // none until the player has logged in
};
