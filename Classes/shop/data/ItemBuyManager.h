#pragma once

#include "foundation/Singleton.h"

/// Every purchase runs through here.
class ItemBuyManager : public Singleton<ItemBuyManager> {
public:
    bool hasPurchased = false;  ///< ever, with real money
};
