#pragma once

#include "shop/data/ShopData.h"
#include "shop/screens/ShopUpdateDelegate.h"
#include "ui/Screen.h"

class ShopProductionSlot;

/// One block of a shop's page: a summon box, or the tiles of a display group under their title. It updates itself after its own purchases,
/// and after payments that were completed late.
class SlotShopProductionBase : public engine::Layout, public ShopUpdateDelegate {
public:
    static SlotShopProductionBase* create() { return engine::make<SlotShopProductionBase>(); }
    bool init() override;

    // Call these before setting the record.
    void setSingleProduct(bool single) { isSingle_ = single; }  ///< shows only this product, not its group
    void setProductionSize(engine::Size size) { productionSize_ = size; }
    engine::Size getProductionSize() const { return productionSize_; }

    // Call it once. The shop's sprite sheet must be loaded.
    void setProductionSlot(const DB::Struct::Shop::BoxData* box);
    void setProductionSlot(const DB::Struct::Shop::Product* product);

    engine::Size getLayoutContentSize() const;  ///< including the title above and the note below
    float getOffestBottomHeight() const;        ///< of the note below

    void updateShop(const engine::Payload&) override;

private:
    void setProductionSlotSize(int displayType);
    ShopProductionSlot* addTile(float width);
    void setProductionTitle(const std::string& key);
    void setResetText(int resetType);

    bool isSingle_ = false;
    bool hasTitle_ = false;
    engine::Size productionSize_;
    engine::Text* resetText_ = nullptr;
    std::vector<ShopProductionSlot*> tiles_;
};
