#pragma once

#include <cstdint>

/// The kinds of items, each with a table of its own.
enum class ItemType : std::int16_t { Artifact = 1, Equipment, Skin, PartyPassive };

namespace DB::Struct::Item {

/// What all pieces of one kind of equipment, or one artifact, have in common.
struct BasicData {
    int ItemCategory = 0;
    int Id = 0;
};

/// One that the player owns.
struct UserData {
    int Id = 0;           ///< unique among the player's items
    int EquipmentId = 0;  ///< of its kind
    const Item::BasicData* BasicData = nullptr;
};

}  // namespace DB::Struct::Item
