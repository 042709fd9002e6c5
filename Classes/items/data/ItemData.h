#pragma once

#include "foundation/FloatsInteger.h"

#include <cstdint>

/// The kinds of items, each with a table of its own.
enum class ItemType : std::int16_t { Artifact = 1, Equipment, Skin, PartyPassive };

namespace DB::Struct::Item {

/// What all pieces of one kind of equipment, or one artifact, have in common.
struct BasicData {
    int ItemCategory = 0;
    int Id = 0;
    ::ItemType ItemType = ::ItemType::Equipment;
    int BuildUp = 1;  ///< of a new one
    int BasicGrade = 0;
    int StatGroupGrouping = 0;
    int CombatRate = 0;
};

/// One that the player owns.
struct UserData {
    int Id = 0;           ///< unique among the player's items
    int EquipmentId = 0;  ///< of its kind
    const Item::BasicData* BasicData = nullptr;
    bool IsOwned = false;
    int BuildUp = 0;
    int Grade = 0;
    int StatGroupGrouping = 0;
    FloatsInteger BattlePower = {};  ///< written by its stat container
};

}  // namespace DB::Struct::Item
