#pragma once

#include "engine/core/Json.h"
#include "engine/scene/Events.h"
#include "engine/scene/Timing.h"
#include "foundation/Singleton.h"

#include <deque>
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
    void loadIAP();                                ///< asks for them anew
    void syncIAPDataAry();                         ///< hands them all to the shop

    void itemBuy(int shopId);  ///< for ItemBuyManager's purchase, which it ends
    void purchaseSync();       ///< asks the store for orders that are paid and not finished

    // What the store says.
    void onPurchaseComplete(const std::string& orderId);
    void onPurchaseFail();                                                                    ///< or cancelled
    void onProductNamed(std::string productCode) { namedProduct_ = std::move(productCode); }  ///< of an unfinished order to come

    int getTotalPay() const { return totalPay_; }
    void setTotalPay(int total) { totalPay_ = total; }

    void reset();  ///< what is paid and not finished, the store tells again

private:
    struct Order {
        std::string id;
        int shopId = 0;
        std::string productId = {};
        bool isGranted = false;
        bool isRefused = false;
    };
    enum class End { Granted, Refused, Unanswered };

    void addEventListener();
    void onPurchaseOrderReply(const engine::json::Value& data);
    void onPurchaseReportReply(const engine::json::Value& data);
    void reportNext();
    void askForGoods();
    void endOrder(End end);
    void failOrder(const std::string& id, bool isRefused);
    bool isBuyersOrder(const std::string& orderId) const { return isBuying_ && orderId == buyers_.id; }
    void failBuyer(bool hasPaid);

    std::map<std::string, DB::Struct::IAPData> products_;
    std::set<std::string> outdated_;
    int totalPay_ = 0;

    bool isBuying_ = false;  // a buyer waits for this order
    Order buyers_;
    std::map<std::string, Order> placed_;  // by id: one that seemed to fail may still be paid
    engine::Timer endTimer_;

    std::deque<Order> paid_;  // they are settled one after another
    bool isSettling_ = false;
    std::string namedProduct_;
    std::vector<engine::Subscription> listeners_;  // none until the player has logged in
};
