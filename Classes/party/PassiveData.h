#pragma once

namespace DB::Struct::RenewItemPassive {

/// One passive of the whole party, with the player's level of it.
struct InfoData {
    int Id = 0;
    int StatGroupGrouping = 0;
    int CombatRate = 0;
    int BuildUp = 0;
};

}  // namespace DB::Struct::RenewItemPassive
