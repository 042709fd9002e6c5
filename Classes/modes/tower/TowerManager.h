#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"
#include "modes/dungeon/ModeData.h"

/// The tower that the player climbs.
class TowerManager : public Singleton<TowerManager> {
public:
    const DB::Struct::Renew::DungeonFightData* getPlayFloor() const  ///< null without a tower
    {
        PENDING("the tower's floors");
        return nullptr;
    }
    int getLastRankEnterCount() const  ///< failed tries at that floor
    {
        PENDING("the player's tower record");
        return 0;
    }
};
