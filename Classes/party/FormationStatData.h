#pragma once

#include <string>
#include <vector>

namespace DB::Struct {
struct StatData;
}

namespace DB::Struct::FormationStat {

/// The columns of a battle formation.
struct Line {
    enum : int { None = 0, Front = 1, Center = 2, Rear = 3 };
};

/// The bonus for the heroes in one line of a formation.
struct StatData {
    int Id = 0;
    int FormationGroupId = 0;
    int FormationType = Line::None;
    int StatGroupGrouping = 0;
    int BuildUp = 0;       ///< the group's
    int BuildMaximum = 0;  ///< the group's
    std::string ValueText = "0";
    std::string MaxValueText = "0";
    const Struct::StatData* StatRow = nullptr;  ///< may be null
};

/// The price of one level.
struct BuildupData {
    int Id = 0;
    int FormationGroupId = 0;
    int BuildUp = 0;  ///< the level that it buys
    int ItemCategory = 0;
    int CostItemId = 0;
    int Quantity = 0;
};

/// A formation that the player buys and builds up.
struct GroupData {
    static constexpr int kLevelThatOpensNext = 10;

    int Id = 0;
    int OwnedStatId = 0;
    int BuildUp = 0;
    int BuildMaximum = 0;
    bool Bought = false;
    int ItemCategory = 0;  ///< of its price
    int CostItemId = 0;
    int Quantity = 0;
    int SortNo = 0;
    std::string FormationGroupName = {};
    std::string Icon = {};

    const GroupData* Prev = nullptr;  ///< by SortNo
    const GroupData* Next = nullptr;
    std::vector<StatData*> Stats = {};
    const BuildupData* NextUpgrade = nullptr;  ///< null at the maximum

    bool isLocked() const { return Prev && (!Prev->Bought || Prev->BuildUp < kLevelThatOpensNext); }
};

}  // namespace DB::Struct::FormationStat
