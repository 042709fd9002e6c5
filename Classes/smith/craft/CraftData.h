#pragma once

#include "items/data/Items.h"

#include <string>
#include <vector>

namespace DB::Struct::Craft {

inline constexpr int kEquipmentCraft = 1;  ///< the blacksmith's craft type

/// One of a craft's costs at a level.
struct CostData {
    int Id = 0;
    int CraftType = 0;
    int Level = 0;
    int ItemCategory = 0;
    int ItemId = 0;
    int Quantity = 0;
    int SeperateType = 0;  ///< costs with 0 are paid together; any other replaces them all
};

struct LevelData {
    int Id = 0;
    int CraftType = 0;
    int Level = 0;
    int Exp = 0;  ///< gained by one craft
    int Level1Grade = 0, Level2Grade = 0, Level3Grade = 0, Level4Grade = 0;
    std::string Name = {};
    std::string Skin = {};
    std::string DetailsText = {};

    /// Which of the level's four grades this is, from 1; 0 for none.
    int tierOf(int grade) const
    {
        return grade == Level1Grade ? 1 : grade == Level2Grade ? 2 : grade == Level3Grade ? 3 : grade == Level4Grade ? 4 : 0;
    }
};

struct UpgradeData {
    int Id = 0;
    int CraftType = 0;
    int Level = 0;
    int MaxExp = 0;
};

/// One ticket pays for one craft.
struct TicketData {
    int Id = 0;
    int CraftType = 0;
    int TicketItemId = 0;
    int ItemCategory = ::ItemCategory::Ticket;
};

/// The player's progress in a craft. Only the server changes it. Each pointer may be null.
struct UserData {
    int CraftType = 0;
    int Level = 1;
    int Exp = 0;
    std::vector<CostData*> CostList = {};
    const Craft::LevelData* LevelData = nullptr;
    const Craft::UpgradeData* UpgradeData = nullptr;
    const Craft::TicketData* TicketData = nullptr;

    bool isTicket(int itemId) const { return TicketData && TicketData->TicketItemId == itemId; }
};

}  // namespace DB::Struct::Craft
