#pragma once

#include "engine/core/Pending.h"

#include <string>

namespace DB::Struct {

/// A product as the phone's store describes it.
struct IAPData {
    std::string productId;
    std::string title;
    std::string description;  ///< the price as it is shown
    double originPrice = 0;
    std::string currencyCode;
    std::string price;
    int shopId = 0;  ///< of the row that sells it
};

}  // namespace DB::Struct

/// Purchases with real money, through the phone's store.
class IAPController {
public:
    static IAPController* getInstance();

    void initIAP();  ///< the store's side gets ready
    DB::Struct::IAPData* getProductData(const std::string& /*productId*/)
    {
        PENDING("the store's products");
        return nullptr;
    }
    void purchaseSync() { PENDING("finishing the purchases that the store still holds"); }
    void syncIAPDataAry() { PENDING("the store's prices in the shop's rows"); }
};
