#pragma once

#include "engine/core/Pending.h"

/// Purchases with real money, through the phone's store.
class IAPController {
public:
    static IAPController* getInstance();

    void initIAP();  ///< the store's side gets ready
    void purchaseSync() { PENDING("finishing the purchases that the store still holds"); }
    void syncIAPDataAry() { PENDING("the store's prices in the shop's rows"); }
};
