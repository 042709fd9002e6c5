#pragma once

#include <string>

namespace DB::Struct::RenewItemPassive {

/// The price of one level of one passive.
struct UpgradeData {
    int Id = 0;
    int PassiveId = 0;
    int BuildUp = 0;  ///< the level that it buys
    int CostItemId = 0;
    int ItemCategory = 0;
    int Quantity = 0;
};

/// One tree of passives.
struct TypeData {
    static constexpr int kColumns = 4;

    int Id = 0;
    int SortLine1End = 0;  ///< the last row of each column
    int SortLine2End = 0;
    int SortLine3End = 0;
    int SortLine4End = 0;
    int totalBuildCount = 0;  ///< the sum of its passives' levels
};

/// One passive of the whole party, with the player's level of it.
struct InfoData {
    int Id = 0;
    int StatGroupGrouping = 0;
    int CombatRate = 0;
    int BuildUp = 0;
    int Maximum = 0;
    int PassiveType = 0;
    int Rank = 0;
    int SortLineX = 0;      ///< column, from 1
    int SortLineY = 0;      ///< row, from 1
    int SortLineLevel = 0;  ///< order within its column
    bool active = false;    ///< unlocked
    std::string PassiveName = {};
    std::string Icon = {};

    const UpgradeData* Upgrade = nullptr;  ///< null at the last level
    TypeData* Type = nullptr;
    const InfoData* Prev = nullptr;  ///< in its column
    const InfoData* Next = nullptr;

    bool isFinished() const { return BuildUp >= Maximum || !Upgrade; }
    int getRequiredTotal() const { return (SortLineY - 1) * 10; }  ///< levels of its tree that open its row
};

}  // namespace DB::Struct::RenewItemPassive
