#pragma once

#include "purchase/ads/AdPButton.h"
#include "shop/data/ShopData.h"

/// One way to draw from a box. It pays with tickets if the player has enough, and otherwise with the option's price or an ad; while it is
/// disabled, a tap tells why. Its owner sets the tap that calls buy().
class ShopBoxButton : public AdPButton {
public:
    using Option = DB::Struct::Shop::ShopBoxData;

    static ShopBoxButton* create(const Option& option);

    void setData(int look = 0);  ///< sets price and state from what the player owns now; without a look, uses the option's own
    engine::Vec2 getShopPosition() const;
    static bool canRepeat(const Option& option);

    void buy();
    engine::Callback<void(int result)> buyResultCallback;  ///< gets a Shop::Result

private:
    std::string getInfo() const override;
    int usedTicketCount() const;
    int priceCategory() const;
    void setNormalButtonUI();
    void setTicketButtonUI();
    void setAdvButtonUI();
    void sendEventLog() const;

    const Option* option_ = nullptr;
};
