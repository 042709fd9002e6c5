#pragma once

#include <string>

namespace DB::Struct {
struct StatData;
}

namespace DB::Struct::FormationStat {

/// A formation that the player buys and builds up.
struct GroupData {
    int Id = 0;
    int OwnedStatId = 0;
    int BuildUp = 0;
};

/// What a formation gives the heroes at one of its places.
struct StatData {
    int Id = 0;
    int StatGroupGrouping = 0;
    int BuildUp = 0;  ///< its group's
    std::string ValueText = "0";
    const Struct::StatData* StatRow = nullptr;  ///< may be null
};

}  // namespace DB::Struct::FormationStat
