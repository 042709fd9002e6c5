/*
 * Loads the formation groups, their line bonuses and their prices, and ties them together with
 * plain pointers. Each group is then registered with StatManager at level 0. Later the server's
 * records reach syncGroup(), which marks a group as bought, sets its level and tells
 * FormationStatManager. setLevel() keeps the level, the shown values and the next price in step,
 * so levels should change only through it.
 */
#include "party/FormationStatDB.h"

#include "data/DataHelper.h"
#include "party/FormationStatManager.h"
#include "stats/StatManager.h"

namespace DB {

using Struct::FormationStat::BuildupData;
using Struct::FormationStat::GroupData;
using Bonus = Struct::FormationStat::StatData;

namespace {

constexpr Column<BuildupData> kPriceColumns[] = {
    {"Id", &BuildupData::Id},
    {"FormationGroupId", &BuildupData::FormationGroupId},
    {"BuildUp", &BuildupData::BuildUp},
    {"ItemCategory", &BuildupData::ItemCategory},
    {"CostItemId", &BuildupData::CostItemId},
    {"Quantity", &BuildupData::Quantity},
};

constexpr Column<Bonus> kStatColumns[] = {
    {"Id", &Bonus::Id},
    {"FormationGroupId", &Bonus::FormationGroupId},
    {"FormationType", &Bonus::FormationType},
    {"StatGroupGrouping", &Bonus::StatGroupGrouping},
};

constexpr Column<GroupData> kGroupColumns[] = {
    {"Id", &GroupData::Id},
    {"OwnedStatId", &GroupData::OwnedStatId},
    {"ItemCategory", &GroupData::ItemCategory},
    {"CostItemId", &GroupData::CostItemId},
    {"Quantity", &GroupData::Quantity},
    {"FormationGroupName", &GroupData::FormationGroupName},
    {"Icon", &GroupData::Icon},
    {"SortNo", &GroupData::SortNo},
};

}  // namespace

FormationStatDB::FormationStatDB()
{
    add<Op::GetData>("GetFormationStatGroupData", &FormationStatDB::find, "FormationGroupId");
    add<Op::GetList>("GetFormationStatGroupDataList", &FormationStatDB::all);
    addSyncEach("SyncFormationStatGroupDataList", &FormationStatDB::syncGroup);
    add<Op::Sync>("SyncFormationStatGroupData", &FormationStatDB::syncGroup);
}

void FormationStatDB::load(const TSqliteConnection& connection)
{
    prices_.load(connection, "SELECT * FROM tb_item_formation_upgrade", kPriceColumns);
    stats_.load(connection, "SELECT * FROM tb_item_formation_stat", kStatColumns);
    groups_.load(connection, "SELECT * FROM tb_item_formation_group", kGroupColumns);
    // Linking has to wait until all three tables are filled, because groups point to each other
    // and into stats_ and prices_.
    linkedList();
    for (Group& group : groups_) {
        reloadFormationStats(group);
        StatManager::getInstance()->addStatContainer(STAT::Group::Item, STAT::Category::FormationGroup, &group);
    }
}

void FormationStatDB::clear()
{
    groups_.clear();
    stats_.clear();
    prices_.clear();
}

std::vector<GroupData*> FormationStatDB::all() { return sortedBy(groups_.all(), &Group::Id); }

/// Groups with the same SortNo, as in a table without that column, are ordered by id.
void FormationStatDB::linkedList()
{
    Group* previous = nullptr;
    // The list comes in by id, so the order among equal SortNo values depends on sortedBy() being
    // stable. The first group gets no Prev and is therefore never locked; each later one waits for
    // the group before it.
    for (Group* group : sortedBy(all(), &Group::SortNo)) {
        group->Prev = previous;
        if (previous) previous->Next = group;
        previous = group;
    }
}

void FormationStatDB::reloadFormationStats(Group& group)
{
    group.BuildMaximum = prices_.topOf(group.Id);
    group.Stats = stats_.where([&](const Bonus& stat) { return stat.FormationGroupId == group.Id; });
    for (Bonus* stat : group.Stats) {
        stat->BuildMaximum = group.BuildMaximum;
        const auto& rows = table<StatDB>().getStatList(stat->StatGroupGrouping);
        // Without rows, StatRow stays null and both texts stay "0".
        if (rows.empty()) continue;
        stat->StatRow = rows.front();
        stat->MaxValueText = stat->StatRow->getRate(group.BuildMaximum).toSimpleString();
    }
    // Comes last, since it needs the StatRow pointers to fill the texts. It also sets NextUpgrade
    // to the price of level 1.
    setLevel(group, 0);
}

void FormationStatDB::setLevel(Group& group, int level)
{
    group.BuildUp = level;
    for (Bonus* stat : group.Stats) {
        stat->BuildUp = level;
        if (stat->StatRow) stat->ValueText = stat->StatRow->getRate(level).toSimpleString();
    }
    // A group at level 3 points to the price of level 4. At the maximum there is no such row.
    group.NextUpgrade = prices_.find(group.Id, level + 1);
}

void FormationStatDB::syncGroup(const engine::json::Value& record)
{
    Group* group = find(engine::json::getInt(record, "FormationGroupId"));
    if (!group) return;
    // True only for the first record of this group since the table was loaded; exchange() returns
    // the old flag while setting it.
    const bool isNew = !std::exchange(group->Bought, true);
    // A negative level counts as 0. The level is set before the manager is told, because the
    // manager passes these stats on to running buffs.
    setLevel(*group, std::max(0, engine::json::getInt(record, "BuildUp")));
    if (group->BuildUp > 0) FormationStatManager::getInstance()->setActiveFormationStat(group, isNew);
}

}  // namespace DB
