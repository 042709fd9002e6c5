#pragma once

#include "battle/characters/MobData.h"
#include "foundation/FloatsInteger.h"

namespace DB::Struct::WorldBoss {

struct UIData {
    int Id = 0;
    int WorldBossId = 0;
    int ElementType = 0;
    int WorldBossType = 0;
    std::string Icon;
    std::string Name;
};

struct InfoData {
    int Id = 0;
    int WorldBossId = 0;
    int BattleTime = 0;  ///< seconds
    int DropCode = 0;
    std::string Background;
    std::string Bgm;
};

/// These stats don't grow with the zones.
struct MobStatData : Renew::MobStatData {
    int MobId = 0;
    FloatsInteger BerserkFactor;  ///< each time it has taken this much damage …
    float BerserkRate = 0;        ///< … its attack rises by this fraction
};

/// One monster of a world boss's fight.
struct MobData {
    int Id = 0;
    int WorldBossId = 0;
    int MobId = 0;
    int ElementType = 0;
    int PositionId = 0;
    int AttackType = 0;
    int AttackRange = 0;
    int ActiveSkillId = 0;
    int CharType = 0;
    float Resize = 1;
    std::string Motion;
    std::string Skin;
    std::string Audio;
    const MobStatData* Stat = nullptr;  ///< may be null
};

/// Kept only in memory.
struct UserWorldBossData {
    int WorldBossId = 99999101;  ///< the one being fought
    std::string Damage;          ///< the most dealt to it; a large number
};

}  // namespace DB::Struct::WorldBoss
