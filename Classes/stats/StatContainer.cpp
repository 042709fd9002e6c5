/*
 * Keeps the stats of one owner up to date, together with the battle power that follows from them.
 * reload reads the record, rebuilds the stats and the power, and then notifies the delegates.
 * Containers are linked in both directions through wholes_ and parts_: a changed part calls
 * partChanged on its wholes, where a hero's basic container works out its power again and an owned
 * total sums its parts again. Both links must therefore be made and cut together.
 */
#include "stats/StatContainer.h"

#include "data/DataHelper.h"
#include "party/FormationController.h"

using namespace DB::Struct;
using STAT::Category;

namespace {

constexpr int kLeastBattlePower = 100'000;

/// How much of a stat's bonus counts towards a hero's strength, in percent. Damage and endurance are half of it each.
int worthOf(int statType)
{
    // The hundreds are dropped first, so stat type 101 is worth as much as 1, attack.
    switch (STAT::typeOf(statType)) {
        case STAT::Attack:
        case STAT::Health:
        case STAT::HealthDrain:
        case STAT::DamageReduction:
            return 50;
        case STAT::AttackInterval:
            return 35;
        case STAT::CriticalChance:
            return 25;
        case STAT::SkillSpeed:
        case STAT::SkillDamage:
        case STAT::CriticalResistance:
            return 15;
        case STAT::CriticalDamage:
        case STAT::HealingReceived:
            return 10;
        default:
            return 0;
    }
}

}  // namespace

StatContainer::StatContainer(STAT::Group group, Category category, int id) : Container(group, category, id) {}

// Only cuts the links, so that no pointer to this container remains. The wholes aren't told and
// keep its share until their next update; leaveAll makes them recalculate.
StatContainer::~StatContainer()
{
    for (StatContainer* whole : wholes_) std::erase(whole->parts_, this);
    for (StatContainer* part : parts_) std::erase(part->wholes_, this);
}

// ---- Stats

StatContainer::Stats StatContainer::getStatList() const
{
    Stats stats;
    stats.reserve(stats_.size());
    for (const StatClass& stat : stats_) stats.push_back(&stat);
    return stats;
}

StatContainer::Stats StatContainer::getStatListBySortNum(bool descending) const
{
    const auto sort = [](const StatClass* stat) { return stat->getStatData()->Sort; };
    return descending ? DB::sortedBy(getStatList(), sort, std::greater()) : DB::sortedBy(getStatList(), sort);
}

void StatContainer::setGrouping(int grouping)
{
    stats_.clear();
    for (const StatData* row : DB::table<DB::StatDB>().getStatList(grouping)) stats_.emplace_back(row, category_);
}

void StatContainer::rebuild(const STAT::Reading& reading)
{
    reading_ = reading;
    setGrouping(reading.grouping);
    for (StatClass& stat : stats_) stat.buildup(reading.level, reading.grade);
}

// The values are renewed before anyone is told. If the record gives no reading, the previous
// values stay.
void StatContainer::reload()
{
    if (category_ == Category::OwnedTotal) {
        sumParts();
    } else if (const auto reading = STAT::read(category_, source_)) {
        rebuild(*reading);
        isBasic() ? updateHeroTotalCombat() : setCombat(reading->combat * getStrength());
    }
    // A disabled container whose stats were passed on earlier withdraws them here; one that never
    // passed any on stays silent.
    if (enabled_ || counted_) setCounted(enabled_);
}

void StatContainer::release() { setCounted(false); }

void StatContainer::setCounted(bool counted)
{
    // Set before the wholes are told, because a total skips the parts that aren't counted.
    counted_ = counted;
    if (category_ == Category::Owned) tellWholes();
    counted ? tellReloaded() : tellReleased();
}

/// A total keeps rows whose sum is now zero, so its delegates are notified of that too.
void StatContainer::sumParts()
{
    for (std::size_t i = 0; i < stats_.size(); ++i) {
        FloatsInteger sum;
        for (const StatContainer* part : parts_) {
            // Rows are matched by position, which relies on part and total having the same
            // grouping. The id check keeps out a part whose record now names another owned effect.
            if (part->counted_ && part->reading_.ownedStatId == id_) sum += part->stats_[i].getStatValue();
        }
        stats_[i].setStatValue(sum);
    }
}

void StatContainer::setInterfaceData()
{
    if (const auto* row = getData<Item::BasicData>()) setInterfaceData(row->Id, row->StatGroupGrouping, row->BasicGrade, row->BuildUp);
}

// Fills in the stats only. The battle power stays as it was and no delegate is notified, so merely
// showing an item changes no hero.
void StatContainer::setInterfaceData(int id, int statGroup, int grade, int buildUp)
{
    if (category_ != Category::Equipment && category_ != Category::Artifact) return;
    id_ = id;
    rebuild({id, statGroup, grade, buildUp});
}

// ---- Battle power

void StatContainer::addCombatDelegate(StatContainer* basicContainer)
{
    if (!isBasic() && basicContainer && basicContainer->isBasic()) join(basicContainer);
}

void StatContainer::removeCombatDelegate(StatContainer* basicContainer) { leave(basicContainer); }

// Weighs each bonus by its worth in percent. 1000 on attack and 400 on critical chance make 1000 *
// 50 + 400 * 25 = 60000 hundredths, a rate of 600 or 6 %.
FloatsInteger StatContainer::getStrength() const
{
    FloatsInteger hundredths;
    for (const StatClass& stat : stats_) hundredths += stat.getStatValue() * worthOf(stat.getStatType());
    return hundredths / 100;
}

void StatContainer::setCombat(FloatsInteger combat)
{
    // Written even when the power is unchanged, since setData may have put another record in
    // place.
    if (auto* const* item = std::get_if<Item::UserData*>(&source_)) (*item)->BattlePower = combat;
    if (combat == combat_) return;
    // Must be stored before the wholes are told, as they read it from here.
    combat_ = combat;
    tellWholes();
    onUICombatDelegate();
}

void StatContainer::setSkillCombat(FloatsInteger combat)
{
    // Kept apart from the reading, which each reload replaces, so the skills' share outlasts a
    // reload.
    skillCombat_ = combat;
    updateHeroTotalCombat();
}

void StatContainer::updateHeroTotalCombat()
{
    // Summed from scratch each time: with only seven digits, adding a value and subtracting it again changes the sum.
    FloatsInteger parts;
    for (const StatContainer* part : parts_) parts += part->combat_;

    // The parts are rates that add up before they multiply the points. 80 from the hero, 20 from
    // skills and parts of 1000 give 100 * 11000 / 10000 = 110. Cubed and times 10 that is
    // 13,310,000, and at a grade rate of 10000 the power is 13,410,000.
    const FloatsInteger points = (reading_.combat + skillCombat_) * (STAT::kFullRate + parts) / STAT::kFullRate;
    const int gradeRate = DB::table<DB::StatDB>().getFactors(reading_.grade).CombatRate;
    combat_ = 10 * points.pow(3) * gradeRate / STAT::kFullRate + kLeastBattlePower;

    if (auto* const* hero = std::get_if<Hero::UserData*>(&source_)) {
        (*hero)->BattlePower = combat_;
        // Comes after the record has its new power, so the formation doesn't work with the old
        // one.
        FormationController::getInstance()->syncFormationData(*hero);
    }
    onUICombatDelegate();
}

void StatContainer::onUICombatDelegate()
{
    // The power is copied, so all displays in the round get the same number even if one of them
    // sets off another update.
    displays_.tell([power = combat_](UICombatDelegate& display) { display.updateCombatUI(power); });
}

// ---- Parts and wholes

void StatContainer::join(StatContainer* whole)
{
    // A second link to the same whole would count this part twice.
    if (std::ranges::find(wholes_, whole) != wholes_.end()) return;
    wholes_.push_back(whole);
    whole->parts_.push_back(this);
    // The whole adds up its parts_ at once, so both links have to be in place by now.
    whole->partChanged();
}

void StatContainer::leave(StatContainer* whole)
{
    // Without a link nothing changes, and the whole is spared a recalculation.
    if (std::erase(wholes_, whole) == 0) return;
    std::erase(whole->parts_, this);
    whole->partChanged();
}

void StatContainer::leaveAll()
{
    while (!wholes_.empty()) leave(wholes_.back());
}

void StatContainer::tellWholes()
{
    // Goes by index because a notification may add or remove wholes, which would invalidate
    // iterators.
    for (std::size_t i = 0; i < wholes_.size(); ++i) wholes_[i]->partChanged();
}

// A hero only needs its power summed again, not its record read. A total has to reload, so that
// its own delegates get the new sums.
void StatContainer::partChanged() { isBasic() ? updateHeroTotalCombat() : reload(); }
