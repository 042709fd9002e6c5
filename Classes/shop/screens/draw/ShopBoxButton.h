#pragma once

#include "purchase/ads/AdPButton.h"
#include "shop/data/ShopData.h"

/// One way to draw from a box. It pays with tickets when the player has enough, else with the option's price or an ad; while it is off,
/// a tap says why. Its owner gives it the tap that calls buy().
class ShopBoxButton : public AdPButton {
public:
    using Option = DB::Struct::Shop::ShopBoxData;

    static ShopBoxButton* create(const Option& option);

    void setData(int look = 0);  ///< price and state, by what the player owns now; without a look the option's own
    engine::Vec2 getShopPosition() const;
    static bool canRepeat(const Option& option);

    void buy();
    engine::Callback<void(int result)> buyResultCallback;  ///< a Shop::Result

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
