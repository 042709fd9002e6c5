#pragma once

#include "items/data/InventoryGroup.h"
#include "items/screens/ItemGrid.h"
#include "ui/UpdateUIDelegate.h"

/// Everything that the player owns of one group, new things first, followed by the free places.
class ContainerUserInventory : public engine::Layout {
public:
    /// The popups that the tiles open report to the owner.
    static ContainerUserInventory* create(int group, engine::Size size, UpdateUIDelegate* owner);

    void reloadSlots();
    void updateSlot(int id, bool remains);  ///< its quantity has changed; a thing without a tile gets none
    void onExit() override;                 ///< from now on, its things are no longer new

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
