#pragma once

#include "items/screens/ItemTile.h"

class CustomButton;

/// One material of a price: how much the player owns of it, and on a plate below how much it takes.
class SlotReqItem : public ItemTile {
public:
    static SlotReqItem* create() { return engine::make<SlotReqItem>(); }
    bool init() override;

    bool updateUI(int category, int itemId, int required);  ///< whether there is enough; hero stones go by their hero's id
    void setReqQuantity(std::string_view text, std::string_view icon = {});
    void setReqQuantityVisible(bool visible);

private:
    CustomButton* plate_ = nullptr;
};
