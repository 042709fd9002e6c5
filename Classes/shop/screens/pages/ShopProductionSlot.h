#pragma once

#include "shop/data/ShopData.h"
#include "shop/screens/ShopUpdateDelegate.h"
#include "ui/Screen.h"

/// The tile of a product or a summon box. A tap opens the product's details or the box. Set its size before its record.
class ShopProductionSlot : public engine::Layout {
public:
    static ShopProductionSlot* create() { return engine::make<ShopProductionSlot>(); }

    void setShopDelegate(ShopUpdateDelegate* delegate) { delegate_ = delegate; }
    void setSlotUI(const DB::Struct::Shop::BoxData* box);
    void setSlotUI(const DB::Struct::Shop::Product* product, bool isColumn);
    void reloadUI();  ///< after a purchase

    bool isSoldOut() const;  ///< also true for the stones of a hero whom the player doesn't have

private:
    bool lacksHero() const;
    std::string caption() const;
    bool isWorthNotice() const;
    void addPrice(const ui::Place& place);
    void addMileage(const ui::Place& place);
    void onTap(engine::Callback<void()> action);
    void open();

    const DB::Struct::Shop::Product* product_ = nullptr;
    bool isColumn_ = false;
    engine::Weak<ShopUpdateDelegate> delegate_;
};
