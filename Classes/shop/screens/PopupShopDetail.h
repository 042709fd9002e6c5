#pragma once

#include "shop/data/ShopData.h"
#include "shop/screens/PopupShopBase.h"

/// One product in detail: its contents, and the button that buys it. Its data is a contract or any product except a box.
class PopupShopDetail : public PopupShopBase {
public:
    using Product = DB::Struct::Shop::Product;
    using Contract = DB::Struct::Shop::Contract::UserData;

    // The delegate is told of each purchase.
    static void open(const Product* product, ShopUpdateDelegate* delegate) { show(product, delegate); }
    static void open(const Contract* contract, ShopUpdateDelegate* delegate) { show(contract, delegate); }

    static std::string pictureOf(engine::Node* user, const Product& product);  ///< stays loaded as long as the user exists

protected:
    void setData(const engine::Payload& record) override;

private:
    static void show(const engine::Payload& record, ShopUpdateDelegate* delegate);

    void setContainerBody(const Product& product);
    void showGroup(const Product& product);
    void showPackage(const DB::Struct::Shop::ShopSpecialData& product);
    void showSingle(const Product& product, const std::string& quantity);
    void setRewardItemSlot(std::size_t place, int category, int itemId, const std::string& quantity, const std::string& value);
};
