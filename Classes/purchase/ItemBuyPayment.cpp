#include "app/EventLogManager.h"
#include "app/FinderLocaleManager.h"
#include "data/DataHelper.h"
#include "net/V2SM.h"
#include "purchase/IAPController.h"
#include "shop/data/ItemBuyManager.h"
#include "shop/data/ShopDB.h"

using namespace engine;

void ItemBuyManager::buyPayment() { IAPController::getInstance()->itemBuy(VMHelper::getInt(purchase_, "Id")); }

void ItemBuyManager::restorePayment() { onCallback(Shop::Result::Failed); }

ValueMap ItemBuyManager::addWalletRecord2(ValueMap purchase, const std::string& orderId)
{
    purchase["isPurchase"] = true;
    purchase["orderID"] = orderId;
    return purchase;
}

void ItemBuyManager::purchaseDoUserBuy(const ValueMap& purchase, Callback<void(int)> done)
{
    constexpr int kNotPaid = 7, kGrantedBefore = 8;
    hasPurchased = true;
    V2SM::getInstance()->send(getRequestKind(purchase), purchase, [id = VMHelper::getInt(purchase, "Id"), done](int code) {
        if (code == 0) DB::table<DB::ShopDB>().syncItemBuy(id);
        if (code == kNotPaid || code == kGrantedBefore)
            V2SM::getInstance()->replaceNotification(code, FinderLocaleManager::getInstance()->getServerCode("wallet", code));
        done(code);
    });
}

void ItemBuyManager::sendCreditItemBuyLog() const
{
    using LogType = EventLogManager::LogType;
    EventLogManager::getInstance()->send(LogType::Analytics, VMHelper::getString(log_, "EventName", ""), ValueMap());
    EventLogManager::getInstance()->send(LogType::All, "aj_revenue", log_);
}
