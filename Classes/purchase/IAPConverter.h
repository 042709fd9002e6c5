#pragma once

#include <string>

/// The border to the phone's billing, in both directions.
struct IAPConverter {
    // Calls to the host.
    static void init();
    static void load();
    static void pay(const std::string& request);
    static void itemBuy(const std::string& productCode, int price, int shopId);  ///< without an order; the game doesn't use it
    static void purchaseSync();
    static void completeRestore(const std::string& productId);
    static void addProductItemID(const std::string& productId);
    static void publishContext();  ///< the answer to hostGetPurchaseParams, which may be called on any thread

    // Called by the host, on the main thread.
    static void hostAddProductData(const std::string& id, const std::string& title, const std::string& description,
                                   const std::string& price, const std::string& microUnits, const std::string& currency);
    static void hostPurchaseComplete(const std::string& orderId);
    static void hostPurchaseFail();
    static void hostPurchaseCancel();
    static void hostItemBuyByProductCode(const std::string& productCode);

    static inline int iapPrice = 0;
    static inline int iapShopId = 0;
};
