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

/// A product in the phone's store.
struct IAPData {
    std::string productId;
    std::string title;
    std::string description;  ///< the price, as shown to the player
    double originPrice = 0;   ///< in whole units
    std::string currencyCode;
    std::string price;
    int shopId = 0;  ///< the shop's row that shows it
};

}  // namespace DB::Struct

/// Purchases with real money, through the phone's store. README.md explains the course of an order, and why it is paid only once.
class IAPController : public Singleton<IAPController> {
public:
    void initIAP();  ///< prepares the store

    // The store's products. Records exist until the program ends, because shop rows point to them.
    DB::Struct::IAPData* getProductData(const std::string& productId);
    void addIAPData(DB::Struct::IAPData product);  ///< later ones with the same id are ignored, until loadIAP()
    void loadIAP();                                ///< requests them again
    void syncIAPDataAry();                         ///< passes them all to the shop

    void itemBuy(int shopId);  ///< for ItemBuyManager's purchase, which it ends
    void purchaseSync();       ///< after the login: asks the store and the server for orders that are paid but have brought nothing

    // Called by the store.
    void onPurchaseComplete(const std::string& orderId);
    void onPurchaseFail();                                                                    ///< also if it was cancelled
    void onProductNamed(std::string productCode) { namedProduct_ = std::move(productCode); }  ///< of the order reported next

    int getTotalPay() const { return totalPay_; }
    void setTotalPay(int total) { totalPay_ = total; }

    void reset();  ///< the next purchaseSync() finds paid, unfinished orders again

private:
    /// The state of an order. Until the goods are granted, the store keeps a paid order, and reports it again at the next start.
    enum class State {
        Placed,    ///< can be paid at any time, even after the store has reported a failure
        Paid,      ///< according to the store; this is being reported to the server
        Reported,  ///< the server knows, and the goods are being requested
        Granted,
        Refused,  ///< paid for, but has brought nothing so far
    };
    struct Order {
        State state = State::Placed;
        int shopId = 0;  ///< unknown for an order of an earlier run, until the server answers
        std::string productId = {};
        std::string payment = {};  ///< the request to the store
        bool isHelpOffered = false;
        bool isFinished = false;  ///< in the store

        bool isOnItsWay() const { return state == State::Paid || state == State::Reported; }
        bool isOwed() const { return isOnItsWay() || state == State::Refused; }
    };

    void advance(const std::string& id, State next);

    void addEventListener();
    void onOrderPlaced(int shopId, const engine::json::Value& placed);
    void reportPayment(const std::string& id);
    void onPaymentReported(const std::string& id, int code, const engine::json::Value& known);
    void askForGoods(const std::string& id);
    void finishOrders();
    void sendCommand(int command, const std::string& data, engine::Callback<void(int code, const engine::json::Value& order)> done);
    void releaseBuyer(bool hasPaid);
    void tellBuyer(float pause, engine::Callback<void()> word);

    std::map<std::string, DB::Struct::IAPData> products_;
    std::set<std::string> outdated_;
    int totalPay_ = 0;

    std::map<std::string, Order> orders_;  // by id, since the login
    std::string buyersOrder_;              // the one for which a buyer is waiting
    engine::Timer buyersTimer_;
    std::string namedProduct_;
    std::string answer_;                           // the order in the last command's answer
    std::vector<engine::Subscription> listeners_;  // empty until the player has logged in
};
