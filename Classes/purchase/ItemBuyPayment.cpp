#include "app/EventLogManager.h"
#include "app/FinderLocaleManager.h"
#include "data/DataHelper.h"
#include "net/V2SM.h"
#include "purchase/IAPController.h"
#include "purchase/IAPConverter.h"
#include "shop/data/ItemBuyManager.h"
#include "shop/data/ShopDB.h"
#include "ui/Request.h"

using namespace engine;

namespace {

enum WalletCode : int { kRecordedBefore = 5, kNotPaid = 7, kGrantedBefore = 8 };

}  // namespace

void ItemBuyManager::buyPayment() { IAPController::getInstance()->itemBuy(purchase_.id); }

void ItemBuyManager::restorePayment() { onCallback(Shop::Result::Failed); }

Shop::Purchase ItemBuyManager::addWalletRecord2(Purchase purchase, const std::string& orderId)
{
    purchase.orderId = orderId;
    return purchase;
}

void ItemBuyManager::purchaseDoUserBuy(const Purchase& purchase, Callback<void(int)> done)
{
    hasPurchased = true;
    V2SM::getInstance()->send(getRequestKind(purchase), purchase.toMap(), [id = purchase.id, done](int code) {
        if (code == 0) DB::table<DB::ShopDB>().syncItemBuy(id);
        if (code == kNotPaid || code == kGrantedBefore)
            V2SM::getInstance()->replaceNotification(code, FinderLocaleManager::getInstance()->getServerCode("wallet", code));
        done(code == kGrantedBefore ? 0 : code);
    });
}

void ItemBuyManager::addWalletRecord(const ValueMap& receipt)
{
    const auto end = [this, product = VMHelper::getString(receipt, "productID")](int code) {
        if (code == 0) IAPConverter::completeRestore(product);
        onCallback(code == 0 ? Shop::Result::Bought : Shop::Result::Failed);
    };
    const auto fail = [this] { buyFail(); };
    const auto recorded = [=, this, purchase = addWalletRecord2(purchase_, VMHelper::getString(receipt, "orderID"))](int code) {
        if (code == kGrantedBefore) return end(0);
        if (code != 0 && code != kRecordedBefore) {
            showHelpPopup();
            return fail();
        }
        sendCreditItemBuyLog();
        purchaseDoUserBuy(purchase, ui::orElse(end, fail));
    };
    ValueMap record = receipt;
    record["shopID"] = purchase_.id;
    V2SM::getInstance()->send(GameServer::V2Type::SetWalletRecord, record, ui::orElse(recorded, fail));
}

void ItemBuyManager::sendCreditItemBuyLog() const
{
    using LogType = EventLogManager::LogType;
    EventLogManager::getInstance()->send(LogType::Analytics, VMHelper::getString(log_, "EventName", ""), ValueMap());
    EventLogManager::getInstance()->send(LogType::All, "aj_revenue", log_);
}
