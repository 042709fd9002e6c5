#pragma once

#include "items/data/InventoryGroup.h"
#include "items/screens/ItemGrid.h"
#include "ui/UpdateUIDelegate.h"

/// All that the player owns of one group, the new things first, and behind them the free places.
class ContainerUserInventory : public engine::Layout {
public:
    /// The owner hears from the popups that the tiles open.
    static ContainerUserInventory* create(int group, engine::Size size, UpdateUIDelegate* owner);

    void reloadSlots();
    void updateSlot(int id, bool remains);  ///< its quantity has changed; a thing without a tile gets none
    void onExit() override;                 ///< its things are no longer new

private:
    struct Thing {
        int category;
        int id;
    };

    std::vector<Thing> ownedThings() const;
    int countEmptySlots() const;
    engine::Node* createSlot(int index);

    int group_ = 0;
    engine::Weak<UpdateUIDelegate> owner_;
    ItemGrid* grid_ = nullptr;
    std::vector<Thing> things_;
};
