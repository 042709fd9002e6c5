// Which equipment the player is offered, and in what order.

#include "data/DataHelper.h"
#include "hero/model/HeroData.h"
#include "items/data/EquipmentDB.h"
#include "items/data/KorvoItemController.h"
#include "items/data/Payment.h"
#include "stats/StatContainer.h"
#include "stats/StatManager.h"

#include <cmath>

using Self = KorvoItemController;

namespace {

/// What a stat adds to an item's battle power: a fraction of its value and, for some stats, the value itself.
constexpr struct {
    STAT::Type type;
    // A numerator over STAT::kFullRate in setItemStatBP, so 2000 counts a value twice as heavily
    // as 1000.
    int weight;
    bool countsWhole = false;
} kStatWeights[] = {
    {STAT::Attack, 1000},           {STAT::Health, 1000},
    {STAT::SkillDamage, 1000},      {STAT::AttackInterval, 2000},
    {STAT::CriticalDamage, 500},    {STAT::CriticalChance, 4000, true},
    {STAT::SkillSpeed, 4000, true}, {STAT::HealingReceived, 3000, true},
};

DB::EquipmentDB& equipment() { return DB::table<DB::EquipmentDB>(); }

// Starts from all(), which puts the highest grade first, and std::erase_if keeps that order for
// what passes the test.
template <class Test>
Self::Items ownedWhere(Test test)
{
    Self::Items items = equipment().all();
    std::erase_if(items, [&](const Self::Item* item) { return !test(*item); });
    return items;
}

// A tie keeps the current piece, because isBetterThan is strict: equal grade and level cause no
// swap. A null candidate never wins.
Self::Item* better(Self::Item* current, Self::Item* candidate)
{
    return candidate && (!current || candidate->isBetterThan(*current)) ? candidate : current;
}

}  // namespace

// Takes the lowest Id among the copies that are unworn and still at level 1. With piece 5 at level
// 3 and pieces 7 and 9 at level 1, it takes 7. Null if no copy qualifies.
Self::Item* Self::getBuildupConsumeItemData(const Item* item) const
{
    Items copies = getBuildupConsumeItemList(item);
    std::erase_if(copies, [](const Item* copy) { return copy->isWorn() || copy->BuildUp > 1; });
    return copies.empty() ? nullptr : *std::ranges::min_element(copies, {}, &Item::Id);
}

Self::Items Self::getBuildupConsumeItemList(const Item* item) const
{
    const Items copies =
        ownedWhere([item](const Item& other) { return item && other.Id != item->Id && other.EquipmentId == item->EquipmentId; });
    // Worn copies lead, the highest level first. Unworn ones share the key -1 and follow, so worn
    // levels 5 and 2 come before an unworn level 9.
    return DB::sortedBy(copies, [](const Item* copy) { return copy->isWorn() ? copy->BuildUp : -1; }, std::greater());
}

// Worn and raised copies count here as well, so true does not promise that
// getBuildupConsumeItemData finds a piece.
bool Self::isBuildUpCheck(const Item* item) const { return item && item->hasLevelsLeft() && !getBuildupConsumeItemList(item).empty(); }

bool Self::isUpgradeCheck(const Item* item) const
{
    return item && item->hasGradesLeft() && !item->UpgradeDataList.empty() && Payment::canAfford(priceOf(item->UpgradeDataList));
}

Self::Items Self::getEquipmentListByType(int equipmentType, int heroClass) const
{
    // A type or class of 0 switches off its half of the test.
    const Items items = ownedWhere([=](const Item& item) {
        return (equipmentType == 0 || item.BasicData->EquipmentType == equipmentType) &&
               (heroClass == 0 || item.BasicData->ReqClass == heroClass);
    });
    // std::greater sorts each key downwards, so the type is negated to put type 1 before type 2
    // within a grade (-1 > -2). The highest level then comes first.
    return DB::sortedBy(
        items, [](const Item* item) { return std::tuple(item->Grade, -item->BasicData->EquipmentType, item->BuildUp); }, std::greater());
}

Self::Item* Self::findItemDataByGrade(const Item* item, int grade) const
{
    if (!item) return nullptr;
    const Items alike = getEquipmentListByType(item->BasicData->EquipmentType, item->BasicData->ReqClass);
    // Within one type the list runs by grade and then level, so the first match has the highest
    // level of that grade. It may be the given item itself.
    const auto found = std::ranges::find(alike, grade, &Item::Grade);
    return found == alike.end() ? nullptr : *found;
}

Self::Item* Self::findAutoEquipItem(int equipmentType, const DB::Struct::Hero::UserData* hero, Item* current) const
{
    return better(current, equipment().getAutoEquipItem(equipmentType, hero->BasicData->HeroClass));
}

// A type with no free piece is missing from the result, even if wornByType has an entry for it.
Self::Items Self::findAutoEquipItems(const DB::Struct::Hero::UserData* hero, const std::map<int, Item*>& wornByType) const
{
    Items best = equipment().getAutoEquipItems(hero->BasicData->HeroClass);
    for (Item*& candidate : best) {
        const auto worn = wornByType.find(candidate->BasicData->EquipmentType);
        if (worn != wornByType.end()) candidate = better(worn->second, candidate);
    }
    return best;
}

FloatsInteger Self::getItemBattlePower(int recordId) const
{
    const StatContainer* stats = StatManager::getInstance()->findStatContainer(STAT::Category::Equipment, recordId);
    return stats ? stats->getCombat() : FloatsInteger();
}

void Self::setItemStatBP(const StatClass* stat, FloatsInteger& total)
{
    const STAT::Type type = STAT::typeOf(stat->getStatType());
    const FloatsInteger value = stat->getStatValue();
    if (type == STAT::HealthDrain) {
        // A value of 1000 gives 10 to the power 1.2, cut to 15, so HealthDrain adds 5 * 15 + 1000
        // = 1075. The clamp at 0 is needed because a negative base with a fractional exponent
        // gives NaN.
        const auto steepness = std::int64_t(std::pow(std::max(value.toInt() / 100, 0), double(1.2f)));
        total += value / 200 * steepness;
        total += value;
    }
    for (const auto& row : kStatWeights) {
        if (row.type != type) continue;
        total += value * row.weight / STAT::kFullRate;
        if (row.countsWhole) total += value;
    }
}
