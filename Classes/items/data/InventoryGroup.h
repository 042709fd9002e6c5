#pragma once

/// The tabs of the bag. Tabs 1 to 4 are the types of equipment.
struct InventoryGroup {
    enum : int { First = 1, HeroStones = 5, Resources = 6 };

    static constexpr bool isEquipment(int group) { return group >= First && group < HeroStones; }
};
