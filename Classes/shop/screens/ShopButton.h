#pragma once

#include "engine/core/Pending.h"
#include "purchase/ads/AdPButton.h"

/// The buy button of one shop product.
class ShopButton : public AdPButton {
public:
    static ShopButton* create() { return engine::make<ShopButton>(); }

    void setBuyCallback(engine::Callback<void(int result)> done) { buyCallback_ = std::move(done); }  ///< 0 completed, 1 failed
    void buy()
    {
        PENDING("the shop's products");
        buyCallback_(1);
    }

private:
    engine::Callback<void(int)> buyCallback_;
};
