#pragma once

#include "purchase/ads/AdPButton.h"
#include "shop/data/ShopData.h"

/// The buy button of one shop product: shows its price, is enabled only while it can be bought, and otherwise tells why not.
/// The owner sets its look, and a tap that calls buy().
class ShopButton : public AdPButton {
public:
    using Product = DB::Struct::Shop::Product;

    static ShopButton* create() { return engine::make<ShopButton>(); }
    bool init() override;

    void setData(const Product* product);
    void setData(const DB::Struct::Shop::Contract::UserData* contract);
    void setButtonUI();  ///< from the product's present state
    bool isEnabledBuy() const;

    void setBuyCallback(engine::Callback<void(int result)> done) { buyCallback_ = std::move(done); }  ///< gets a Shop::Result
    void buy();

    static std::string priceIcon(const Product& product);   ///< empty for real money
    static std::string priceText(const Product& product);   ///< as the store formats it, if it does
    static std::string whyTooDear(const Product& product);  ///< empty if the player can afford it, and for money and ads

private:
    void setNormalButtonUI();
    std::string whyOff() const;  ///< empty if it can be bought
    void callbackBuy(int result);

    const Product* product_ = nullptr;
    const DB::Struct::Shop::Contract::UserData* contract_ = nullptr;
    engine::Callback<void(int)> buyCallback_;
};
