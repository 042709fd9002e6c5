#pragma once

#include <cstdint>

/// What an object of the battle field is.
enum class PObjectType : std::int16_t {
    Null = -1,
    None = 0,
    Common = 2,
    Char = 3,
    HitEffect = 5,
    Dungeon = 6,
    Wisp = 7,
    Damage = 8,
    DropRes = 20
};

/// Where it is in its life. Characters and dungeon objects wait as None, effects as Pooled.
enum class ActiveType : std::int16_t { None, Loaded, Spawn, Pooled, Death };

/// The side it fights on.
enum class IdentityType : std::int32_t { None, Hero, Mob };

/// What kind of character it is.
enum class CharType : std::int32_t { None, Hero, EnemyHero, NormalMob, EliteMob, BossMob, DungeonNormalMob, DungeonBossMob };

/// How an object is chosen: the first five give one object, the others a list.
enum class FindType : std::int16_t { Free, Nearest, Random, HPMin, ID, All, HV, Spawn, Death, Battle };

/// A line of the formation's nine places.
enum class HVType : std::int16_t { None = -1, MiddleRow = 12, TopRow, BottomRow, MiddleColumn, BackColumn, FrontColumn };
