#pragma once

#include "shop/data/ShopData.h"
#include "shop/screens/PopupShopBase.h"

/// One product at large: what it gives, and the button that buys it. Its data is a product of any kind but a box, or a contract.
class PopupShopDetail : public PopupShopBase {
public:
    using Product = DB::Struct::Shop::Product;
    using Contract = DB::Struct::Shop::Contract::UserData;

    // The delegate hears of each purchase.
    static void open(const Product* product, ShopUpdateDelegate* delegate) { show(product, delegate); }
    static void open(const Contract* contract, ShopUpdateDelegate* delegate) { show(contract, delegate); }

    static std::string pictureOf(engine::Node* user, const Product& product);  ///< stays loaded while the user lives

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
