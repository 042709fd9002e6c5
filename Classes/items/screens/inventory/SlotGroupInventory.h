#pragma once

#include "ui/widgets/CustomUI.h"

/// One tab of the bag. The chosen one shows its name; another one is marked if its group has something new.
class SlotGroupInventory : public CustomUI {
public:
    static SlotGroupInventory* create(int group);

    int getInventoryType() const { return group_; }
    void selectedGroupInventory(bool selected);

private:
    int group_ = 0;
};
