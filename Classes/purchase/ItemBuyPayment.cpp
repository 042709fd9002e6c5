#include "engine/core/Pending.h"
#include "shop/data/ItemBuyManager.h"
#include "shop/data/ShopData.h"

void ItemBuyManager::buyPayment()
{
    PENDING("the store's purchase");
    buyFail();
}

void ItemBuyManager::restorePayment() { onCallback(Shop::Result::Failed); }
