#pragma once

#include "items/data/OwedRewards.h"
#include "modes/ModeType.h"

/// A fight that was won, for "PopupBossResult" and "PopupTowerResult". Who leaves them receives what it has paid.
struct FightResult {
    ModeType mode{};
    float seconds = 0;
    int rank = 0;  ///< the tower's floor
    OwedRewards paid = {};
};
