#include "purchase/IAPConverter.h"

#include "account/AuthController.h"
#include "app/GameEvents.h"
#include "battle/stage/StageController.h"
#include "engine/core/Format.h"
#include "engine/core/JsonText.h"
#include "engine/host/Host.h"
#include "net/V2HttpSession.h"
#include "purchase/IAPController.h"

#include <charconv>

using namespace engine;

void IAPConverter::init() { Host::call(Host::Billing, "initIAP"); }
void IAPConverter::load() { Host::call(Host::Billing, "reload"); }
void IAPConverter::pay(const std::string& request) { Host::call(Host::Activity, "pay", request); }
void IAPConverter::purchaseSync() { Host::call(Host::Billing, "purchaseAsync"); }
void IAPConverter::completeRestore(const std::string& productId) { Host::call(Host::Billing, "completeRestore", productId); }
void IAPConverter::addProductItemID(const std::string& productId) { Host::call(Host::Billing, "addProductItemID", productId); }

void IAPConverter::itemBuy(const std::string& productCode, int price, int shopId)
{
    iapPrice = price;
    iapShopId = shopId;
    publishContext();
    Host::call(Host::Billing, "itemBuy", productCode, shopId);
}

void IAPConverter::publishContext()
{
    Host::publish(json::object({{"day", toText(GameServer::V2HttpSession::getInstance()->getLoginCount())},
                                {"chapter", toText(StageController::getInstance()->getHighZoneNum())},
                                {"uid", AuthController::getUserID()},
                                {"price", toText(iapPrice)},
                                {"package", toText(iapShopId)}}));
}

void IAPConverter::hostAddProductData(const std::string& id, const std::string& title, const std::string& description,
                                      const std::string& price, const std::string& microUnits, const std::string& currency)
{
    std::int64_t micros = 0;
    std::from_chars(microUnits.data(), microUnits.data() + microUnits.size(), micros);
    IAPController::getInstance()->addIAPData({id, title, description, double(micros / 1'000'000), currency, price});
}

void IAPConverter::hostPurchaseComplete(const std::string& orderId) { IAPController::getInstance()->onPurchaseComplete(orderId); }
void IAPConverter::hostPurchaseFail() { Events::send(event::kPurchaseFail); }
void IAPConverter::hostPurchaseCancel() { Events::send(event::kPurchaseCancel); }
void IAPConverter::hostItemBuyByProductCode(const std::string& productCode) { IAPController::getInstance()->onProductNamed(productCode); }
