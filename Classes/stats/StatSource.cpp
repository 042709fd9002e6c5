/*
 * Translates the different kinds of records into one Reading, so that containers need not know the
 * tables. read() unpacks the variant and overload resolution picks the readRecord() for its type,
 * which returns an empty result if the category does not suit the record. Owners of an effect
 * share readOwner().
 */
#include "stats/StatSource.h"

#include "data/DataHelper.h"
#include "stats/OwnedStatDB.h"

namespace STAT {

using namespace DB::Struct;

namespace {

using Result = std::optional<Reading>;

bool isItem(Category category) { return category == Category::Equipment || category == Category::Artifact; }

/// The container of the owner's own category is empty; the one of Category::Owned has the effect.
Result readOwner(Category category, Category ownersCategory, int id, int ownedStatId, int level)
{
    // Grouping 0 leaves this container without stats of its own.
    if (category == ownersCategory) return Reading{.id = id};
    if (category != Category::Owned) return {};
    const OwnedStatData* effect = DB::table<DB::OwnedStatDB>().find(ownedStatId);
    // ownedStatId stays 0 here even if the record names one, which keeps StatManager from creating
    // a total for an effect that the table lacks.
    if (!effect) return Reading{.id = id};
    return Reading{.id = id, .grouping = effect->StatGroupGrouping, .level = level, .ownedStatId = ownedStatId};
}

Result readRecord(Category category, const Hero::UserData& hero)
{
    const Hero::BasicData* row = hero.BasicData;
    if (!row) return {};
    // The hero's grade, not its level, serves as the level of the owned effect.
    if (category != Category::Basic) return readOwner(category, Category::Hero, hero.HeroId, row->OwnedStatId, hero.Grade);
    // Widened before the multiplication, which could overflow an int. A CombatRate of 120 at level
    // 50 gives 6000 points.
    return Reading{hero.HeroId, row->StatGroupGrouping, hero.Grade, hero.Lv, std::int64_t(row->CombatRate) * hero.Lv};
}

Result readRecord(Category category, const Item::UserData& item)
{
    if (!isItem(category)) return {};
    // An item that is not owned or has no BuildUp still yields its grouping and level, but with a
    // combat factor of 0. The test of BasicData also guards the access in the next line.
    const bool counts = item.IsOwned && item.BuildUp > 0 && item.BasicData;
    return Reading{item.Id, item.StatGroupGrouping, item.Grade, item.BuildUp, counts ? item.BasicData->CombatRate : 0};
}

Result readRecord(Category category, const Item::BasicData& row)
{
    if (!isItem(category)) return {};
    return Reading{row.Id, row.StatGroupGrouping, row.BasicGrade, row.BuildUp};
}

Result readRecord(Category category, const RenewItemPassive::InfoData& passive)
{
    if (category != Category::PartyPassive) return {};
    // Passives have no grade of their own, so it is fixed at 1.
    return Reading{passive.Id, passive.StatGroupGrouping, 1, passive.BuildUp, passive.CombatRate};
}

Result readRecord(Category category, const ItemSkinData& skin)
{
    return readOwner(category, Category::Skin, skin.Id, skin.OwnedStatId, skin.Grade);
}

Result readRecord(Category category, const FormationStat::GroupData& group)
{
    return readOwner(category, Category::FormationGroup, group.Id, group.OwnedStatId, group.BuildUp);
}

}  // namespace

std::optional<Reading> read(Category category, const Source& source)
{
    const auto readAny = [category]<class Record>(Record record) -> Result {
        // The monostate is no pointer and falls through to the empty result, as a null pointer
        // does. A new pointer type in Source needs its own readRecord() to compile.
        if constexpr (std::is_pointer_v<Record>) {
            if (record) return readRecord(category, *record);
        }
        return {};
    };
    return std::visit(readAny, source);
}

}  // namespace STAT
