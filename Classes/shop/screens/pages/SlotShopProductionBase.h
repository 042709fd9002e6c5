#pragma once

#include "shop/data/ShopData.h"
#include "shop/screens/ShopUpdateDelegate.h"
#include "ui/Screen.h"

class ShopProductionSlot;

/// One block of a shop's page: a summon box, or the tiles of a display group under their title. It follows its own purchases, and those
/// whose payment came late.
class SlotShopProductionBase : public engine::Layout, public ShopUpdateDelegate {
public:
    static SlotShopProductionBase* create() { return engine::make<SlotShopProductionBase>(); }
    bool init() override;

    // Before the record is set.
    void setSingleProduct(bool single) { isSingle_ = single; }  ///< only that product, not its group
    void setProductionSize(engine::Size size) { productionSize_ = size; }
    engine::Size getProductionSize() const { return productionSize_; }

    // Once. The sprite sheet of the shop must be loaded.
    void setProductionSlot(const DB::Struct::Shop::BoxData* box);
    void setProductionSlot(const DB::Struct::Shop::Product* product);

    engine::Size getLayoutContentSize() const;  ///< with the title above it and the note below it
    float getOffestBottomHeight() const;        ///< of that note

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
