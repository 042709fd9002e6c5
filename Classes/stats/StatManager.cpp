/*
 * Keeps a stat container for each group, category and id, and passes changes of a record on to it.
 * addStatContainer() lets STAT::read() turn the record into plain values, then finds or creates
 * the container; operations on a single container look it up again by its key. index_ has plain
 * pointers for these lookups while containers_ owns the objects, so the two must change together.
 * An owned effect also feeds a total, which is shared by the owners with the same owned stat.
 */
#include "stats/StatManager.h"

#include "app/Reset.h"
#include "data/DataHelper.h"
#include "engine/core/Format.h"
#include "hero/model/SkillDB.h"
#include "stats/OwnedStatDB.h"

using namespace DB::Struct;
using STAT::Category;
using STAT::Group;

namespace {

const ResetAtRestart reset(Reset::Stats, [] { StatManager::getInstance()->dailyReset(); });

constexpr int kSkillLevelsWithoutPower = 8;
constexpr int kPowerPerSkillLevel = 14;

// Used both when storing and when looking up, so a caller that passes Group::None reaches the
// container under the group derived here. The range test relies on the order of the enumerators in
// Category.
Group groupOf(Category category, Group given)
{
    if (given != Group::None) return given;
    if (category == Category::Basic) return Group::Basic;
    return category >= Category::Equipment && category <= Category::OwnedTotal ? Group::Item : Group::None;
}

// Also relies on the order of Category. Owned must stay outside this range, because
// addOwnedEffect() calls addStatContainer() with it and would otherwise recurse without end.
bool hasOwnedEffect(Category category) { return category >= Category::Hero && category <= Category::FormationGroup; }

}  // namespace

// ---- Containers

StatContainer* StatManager::create(Group group, Category category, int id)
{
    auto container = std::make_unique<StatContainer>(group, category, id);
    // Replaces an entry with the same key without deleting the older container, so callers look
    // for an existing one first.
    StatContainer* made = index_[{group, category}][id] = container.get();
    containers_.emplace(made, std::move(container));
    return made;
}

StatContainer* StatManager::addStatContainer(Group group, Category category, STAT::Source record)
{
    const auto reading = STAT::read(category, record);
    if (!reading) return nullptr;
    if (hasOwnedEffect(category)) addOwnedEffect(record);

    StatContainer* container = findStatContainer(category, reading->id, group);
    if (!container) container = create(groupOf(category, group), category, reading->id);
    // Compares pointers, not contents. A record that changed in place is not read again here; that
    // takes a call of reload().
    if (container->source_ != record) {
        container->setData(record);
        container->reload();
    }
    return container;
}

void StatManager::addOwnedEffect(const STAT::Source& record)
{
    // Not null here, because read() also answers Owned for a record that it has read as Hero, Skin
    // or FormationGroup. These owners share the ids of Category::Owned, so an id must not occur in
    // two of the kinds.
    StatContainer* effect = addStatContainer(Group::Item, Category::Owned, record);
    const int ownedStatId = effect->reading_.ownedStatId;
    // Zero means that the owner has no effect row, so there is nothing to total.
    if (ownedStatId == 0) return;

    // The first owner with this owned stat creates the total and gives it the grouping; later ones
    // just join it.
    StatContainer* total = findStatContainer(Category::OwnedTotal, ownedStatId);
    if (!total) {
        total = create(Group::Item, Category::OwnedTotal, ownedStatId);
        total->setGrouping(effect->reading_.grouping);
        total->setEnabledStat(true);
    }
    effect->join(total);
}

void StatManager::removeStatContainer(Group group, Category category, int id)
{
    StatContainer* container = findStatContainer(category, id, group);
    if (!container) return;
    // Uses the container's own group, since the caller's may be None. With the entry gone first, a
    // delegate that calls back during release() no longer finds the container.
    index_[{container->getGroup(), category}].erase(id);
    // The extracted node keeps the container alive until the end of this function, as release()
    // and leaveAll() still need it.
    const auto held = containers_.extract(container);
    container->release();
    container->leaveAll();
}

void StatManager::dailyReset()
{
    index_.clear();
    containers_.clear();
}

const StatManager::ContainerMap& StatManager::findContainerMap(Group group, Category category) const
{
    static const ContainerMap none;
    const auto found = index_.find({groupOf(category, group), category});
    return found == index_.end() ? none : found->second;
}

StatContainer* StatManager::findStatContainer(Category category, int ownerId, Group group) const
{
    const ContainerMap& containers = findContainerMap(group, category);
    const auto found = containers.find(ownerId);
    return found == containers.end() ? nullptr : found->second;
}

StatContainer* StatManager::findStatContainer(Category category, const STAT::Source& record, Group group) const
{
    // Categories after PartyPassive are not looked up by record; the result for them is null.
    const auto reading = category <= Category::PartyPassive ? STAT::read(category, record) : std::nullopt;
    return reading ? findStatContainer(category, reading->id, group) : nullptr;
}

std::vector<StatContainer*> StatManager::getOwnedGroupList(int ownedGroup) const
{
    std::vector<StatContainer*> list;
    // The map is sorted by id, so the list is in the order of the owners' ids. Containers without
    // an effect row are left out.
    for (const auto& [id, container] : findContainerMap(Group::Item, Category::Owned)) {
        const OwnedStatData* effect = DB::table<DB::OwnedStatDB>().find(container->reading_.ownedStatId);
        if (effect && effect->OwnedGroup == ownedGroup) list.push_back(container);
    }
    return list;
}

// ---- Changes

void StatManager::reload(Category category, int id, Group group)
{
    if (auto* container = findStatContainer(category, id, group)) container->reload();
}

void StatManager::enabledStatContainer(Category category, int id, bool enabled, Group group)
{
    auto* container = findStatContainer(category, id, group);
    if (!container) return;
    // Set before the reload, so that the reload already runs with the new state.
    container->setEnabledStat(enabled);
    container->reload();
}

void StatManager::releaseStatContainer(Category category, int id, Group group)
{
    if (auto* container = findStatContainer(category, id, group)) container->release();
}

void StatManager::updateSkillCombat(int heroId, const DB::Struct::Skill::SetData*)
{
    auto* container = findStatContainer(Category::Basic, heroId);
    if (!container) return;
    std::int64_t levels = 0;
    for (const auto* skill : DB::table<DB::SkillDB>().getSetDataList(heroId)) levels += skill->BuildUp;
    // The first 8 levels, summed over the hero's skills, give nothing: a sum of 10 yields 14 * 2 =
    // 28, and a sum of 8 or less yields 0 instead of a negative power.
    container->setSkillCombat(kPowerPerSkillLevel * std::max<std::int64_t>(levels - kSkillLevelsWithoutPower, 0));
}

// ---- Delegates

void StatManager::setDelegate(Category category, int id, STAT::ReloadDelegate* delegate, Group group)
{
    // A delegate is not remembered for a container that does not exist yet, so the container has
    // to be added first.
    if (auto* container = findStatContainer(category, id, group)) container->addReloadDelegate(delegate);
}

void StatManager::removeDelegate(Category category, int id, STAT::ReloadDelegate* delegate, Group group)
{
    if (auto* container = findStatContainer(category, id, group)) container->removeReloadDelegate(delegate);
}

void StatManager::addUICombatDelegate(UICombatDelegate* display, Category category, int id, Group group)
{
    if (auto* container = findStatContainer(category, id, group)) container->addUICombatDelegate(display);
}

void StatManager::removeUICombatDelegate(UICombatDelegate* display, Category category, int id, Group group)
{
    if (auto* container = findStatContainer(category, id, group)) container->removeUICombatDelegate(display);
}

// ---- Display

const StatTypeData* StatManager::getStatUIData(int statType) { return DB::table<DB::StatDB>().findType(statType); }

float StatManager::convertStatValue(int statType, FloatsInteger value, bool absolute)
{
    const auto number = float(value.toDouble());
    if (absolute && STAT::isAmount(statType)) return number;
    // Table values are whole numbers: 15000 as a hero's own attack interval becomes 1.5 seconds,
    // and 1250 as a bonus becomes 12.5 percent.
    return number * (absolute && STAT::typeOf(statType) == STAT::AttackInterval ? 0.0001f : 0.01f);
}

std::string StatManager::convertStrStatValue(int statType, FloatsInteger value, bool absolute)
{
    // Amounts skip the conversion to float, which would round large numbers. Other values get two
    // decimals, so 1250 as a bonus reads "12.50".
    if (absolute && STAT::isAmount(statType)) return value.toString();
    return engine::format("%.2f", convertStatValue(statType, value, absolute));
}
