#pragma once

#include "items/data/OwedRewards.h"

namespace DB::Struct::Renew {
struct DungeonFightData;
}

/// A fight that was won, for "PopupBossResult" and "PopupTowerResult". Closing them pays out the rewards.
struct FightResult {
    const DB::Struct::Renew::DungeonFightData* level = nullptr;
    float seconds = 0;
    OwedRewards paid = {};
};
