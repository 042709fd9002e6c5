#pragma once

#include "foundation/FloatsInteger.h"

namespace DB::Struct::Hero {

/// One row of the hero table.
struct BasicData {
    int Id = 0;
    int BasicGrade = 0;
    int StatGroupGrouping = 0;
    int OwnedStatId = 0;
    int CombatRate = 0;
    int HeroClass = 0;
};

/// A bonus in battle that comes with the hero's level.
struct AttributeData {
    int Id = 0;
    int HeroId = 0;
    int ReqLevel = 0;
    int StatGroupGrouping = 0;

    /// One at the required level, and one more every hundred levels.
    int getLevel(int heroLevel) const { return heroLevel / 100 + (heroLevel % 100 >= ReqLevel ? 1 : 0); }
};

/// What a hero gives the party as a supporter.
struct SupportStatData {
    int Id = 0;
    int HeroId = 0;
    int StatGroupGrouping = 0;
};

/// How far the player is with one hero, owned or not.
struct UserData {
    const Hero::BasicData* BasicData = nullptr;
    const Hero::SupportStatData* SupportStatData = nullptr;  ///< may be null
    int HeroId = 0;
    int Lv = 1;
    int Grade = 0;
    int Quantity = 0;           ///< above 0 when owned
    FloatsInteger BattlePower;  ///< written by the hero's stat container
};

}  // namespace DB::Struct::Hero
