#pragma once

#include <cstdint>

/// The numbers that identify stats. README.md has the formulas.
namespace STAT {

/// The layer of a stat.
enum class Group : std::int16_t {
    None = 0,  ///< in a look-up: the category's own group
    Basic = 1,
    Item = 2,  ///< everything that strengthens a hero outside battle
    CharBase = 3,
    Battle = 4,
    Result = 5,
};

/// Where a stat comes from.
enum class Category : std::int16_t {
    None = 0,
    Basic = 1,  ///< a hero's level and grade
    Equipment = 2,
    Artifact = 3,
    PartyPassive = 4,
    Owned = 5,       ///< the owned effect of one hero, skin or formation
    OwnedTotal = 6,  ///< the total of all with the same owned effect

    // What can have an owned effect.
    Hero = 7,
    Skin = 8,
    FormationGroup = 9,

    // In battle only.
    Formation = 10,
    Attribute = 11,
    Support = 12,
    Skill = 13,
};

/// What a stat does. The hundreds of a row's stat type only choose how it is shown.
enum Type : int {
    Attack = 1,
    Health = 2,
    AttackInterval = 3,
    CriticalChance = 4,
    CriticalDamage = 5,
    SkillSpeed = 6,
    SkillDamage = 7,
    HealthDrain = 11,
    HealingReceived = 12,
    CriticalResistance = 13,
    DamageReduction = 14,
    Resistance = 15,
};

constexpr Type typeOf(int statType) { return Type(statType % 100); }

/// Attack and health are amounts; all others are rates or times.
constexpr bool isAmount(int statType) { return typeOf(statType) == Attack || typeOf(statType) == Health; }

constexpr int kFullRate = 10000;  ///< 100 %

}  // namespace STAT
