#pragma once

#include <cstdint>

/// The kinds of objects on the battle field.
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

/// An object's state. While they wait, characters and dungeon objects are None, effects are Pooled.
enum class ActiveType : std::int16_t { None, Loaded, Spawn, Pooled, Death };

/// The side that an object fights on.
enum class IdentityType : std::int32_t { None, Hero, Mob };

/// The kinds of characters.
enum class CharType : std::int32_t { None, Hero, EnemyHero, NormalMob, EliteMob, BossMob, DungeonNormalMob, DungeonBossMob };

/// How to choose objects: the first five select one object, the others a list.
enum class FindType : std::int16_t { Free, Nearest, Random, HPMin, ID, All, HV, Spawn, Death, Battle };

/// A line of the formation's nine places.
enum class HVType : std::int16_t { None = -1, MiddleRow = 12, TopRow, BottomRow, MiddleColumn, BackColumn, FrontColumn };
