#pragma once

#include "shop/data/ShopData.h"
#include "shop/screens/ShopUpdateDelegate.h"
#include "ui/Screen.h"

/// The tile of one product, which opens its details; or of a summon box, which opens that. It gets its size before its record.
class ShopProductionSlot : public engine::Layout {
public:
    static ShopProductionSlot* create() { return engine::make<ShopProductionSlot>(); }

    void setShopDelegate(ShopUpdateDelegate* delegate) { delegate_ = delegate; }
    void setSlotUI(const DB::Struct::Shop::BoxData* box);
    void setSlotUI(const DB::Struct::Shop::Product* product, bool isColumn);
    void reloadUI();  ///< after a purchase

    bool isSoldOut() const;  ///< also for the stones of a hero that the player lacks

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
