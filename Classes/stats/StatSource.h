#pragma once

#include "hero/model/HeroData.h"
#include "hero/model/SkinData.h"
#include "items/data/ItemData.h"
#include "party/FormationStatData.h"
#include "party/PassiveData.h"
#include "stats/Stat.h"

#include <optional>
#include <variant>

namespace STAT {

/// The record of a container, owned by its table.
using Source = std::variant<std::monostate, DB::Struct::Hero::UserData*, DB::Struct::Item::UserData*, const DB::Struct::Item::BasicData*,
                            const DB::Struct::RenewItemPassive::InfoData*, const DB::Struct::ItemSkinData*,
                            const DB::Struct::FormationStat::GroupData*>;

/// Everything that a container takes from its record.
struct Reading {
    int id = 0;
    int grouping = 0;
    int grade = 0;
    int level = 0;
    FloatsInteger combat = {};  ///< a hero's own points; for anything else, the factor on its stats
    int ownedStatId = 0;
};

/// Empty for null and for a record without stats of that category.
std::optional<Reading> read(Category category, const Source& source);

}  // namespace STAT
