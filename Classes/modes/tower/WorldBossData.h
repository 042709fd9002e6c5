#pragma once

#include "battle/characters/MobData.h"

namespace DB::Struct::WorldBoss {

/// One monster of a world boss's fight.
struct MobData {
    int MobId = 0;
    int ElementType = 0;
    int PositionId = 0;
    int AttackType = 0;
    int AttackRange = 0;
    int CharType = 0;
    float Resize = 1;
    std::string Motion;
    std::string Skin;
    const Renew::MobStatData* Stat = nullptr;  ///< may be null; nothing of it grows
};

}  // namespace DB::Struct::WorldBoss
