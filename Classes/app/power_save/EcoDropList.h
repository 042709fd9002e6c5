#pragma once

#include "engine/ui/ScrollView.h"
#include "items/data/ItemData.h"

#include <vector>

class SlotUserInventory;

/// The row of equipment gained in power-save mode.
class EcoDropList : public engine::ScrollView {
public:
    static EcoDropList* create(engine::Size size);

    void show(const std::vector<DB::Struct::Item::UserData*>& items);

private:
    SlotUserInventory* addSlot();

    std::vector<SlotUserInventory*> slots_;
};
