#pragma once

#include "engine/core/Pending.h"
#include "engine/core/Value.h"
#include "ui/widgets/CustomUI.h"

/// The square tile that shows one thing that the player owns.
class SlotUserInventory : public CustomUI {
public:
    static SlotUserInventory* create() { return engine::make<SlotUserInventory>(); }

    /// "ItemCategory" and "ItemId"; for equipment that is the id of the player's own piece.
    void setData(const engine::ValueMap&) { PENDING("the tile's picture, count and marks"); }
};
