#pragma once

#include "items/screens/ItemTile.h"

class CustomButton;

/// One material of a price: how much of it the player owns and, on a plate below, how much is needed.
class SlotReqItem : public ItemTile {
public:
    static SlotReqItem* create() { return engine::make<SlotReqItem>(); }
    bool init() override;

    bool updateUI(int category, int itemId, int required);  ///< whether there is enough; hero stones use their hero's id
    void setReqQuantity(std::string_view text, std::string_view icon = {});
    void setReqQuantityVisible(bool visible);

private:
    CustomButton* plate_ = nullptr;
};
