/*
 * Loads the stat tables into memory and answers lookups by grouping, stat type and hero grade.
 * load() first reads the rows and then builds the groupings out of pointers to them, so the lists
 * from getStatList() point into stats_ and must not be used after clear().
 */
#include "stats/StatDB.h"

#include "stats/BTSManager.h"
#include "stats/StatManager.h"

namespace DB {

using Struct::HeroStatFactorData;
using Struct::StatData;
using Struct::StatTypeData;

namespace {

constexpr Column<HeroStatFactorData> kFactorColumns[] = {
    {"Grade", &HeroStatFactorData::Grade},
    {"StatRate", &HeroStatFactorData::StatRate},
    {"SupportRate", &HeroStatFactorData::SupportRate},
    {"CombatRate", &HeroStatFactorData::CombatRate},
};

constexpr Column<StatTypeData> kTypeColumns[] = {
    {"Id", &StatTypeData::Id},
    {"Code", &StatTypeData::Code},
    {"StatName", &StatTypeData::StatName},
    {"Icon", &StatTypeData::Icon},
    {"DetailsText", &StatTypeData::DetailsText},
    {"SubText", &StatTypeData::SubText},
};

constexpr Column<StatData> kStatColumns[] = {
    {"Id", &StatData::Id},
    {"GroupingId", &StatData::GroupingId},
    {"StatId", &StatData::StatId},
    {"StatType", &StatData::StatType},
    {"DispType", &StatData::DispType},
    {"Sort", &StatData::Sort},
    {"BasicValue", &StatData::BasicValue},
    {"BuildUpValue", &StatData::BuildUpValue},
    {"BasicRate", &StatData::BasicRate},
    {"BuildUpRate", &StatData::BuildUpRate},
};

// StatData::Id is the Id of the group row, since that of the joined stat is not selected. The
// inner join drops a group row whose StatId has no match in tb_stat.
constexpr std::string_view kStatQuery =
    "SELECT g.*, s.StatType, s.BasicValue, s.BuildUpValue, s.BasicRate, s.BuildUpRate "
    "FROM tb_stat_group g JOIN tb_stat s ON s.Id = g.StatId ORDER BY g.Id";

}  // namespace

StatDB::StatDB()
{
    add<Op::GetList>("StatList", &StatDB::getStatList, "StatGroupGrouping");
    add<Op::GetData>("StatInfoData", &StatDB::findType, "Id");
}

void StatDB::load(const TSqliteConnection& connection)
{
    // If a grade occurs twice, emplace() keeps the first row.
    readRows<HeroStatFactorData>(connection, "SELECT * FROM tb_type_hero_stat_factor", kFactorColumns,
                                 [this](const HeroStatFactorData& row) { factors_.emplace(row.Grade, row); });
    types_.load(connection, "SELECT * FROM tb_stat_type", kTypeColumns);
    stats_.load(connection, kStatQuery, kStatColumns);

    // Must run after both loads, as it stores the addresses of their rows. Visiting the stats by
    // type is what puts the list of each grouping in that order.
    for (StatData* stat : sortedBy(stats_.all(), &StatData::StatType)) {
        stat->TypeData = findType(stat->StatType);
        groupings_[stat->GroupingId].push_back(stat);
    }
}

void StatDB::clear()
{
    // Goes from the users down to what they use: containers, then the lists of pointers, then
    // stats_, whose TypeData points into types_.
    BTSManager::getInstance()->dailyReset();
    StatManager::getInstance()->dailyReset();
    groupings_.clear();
    stats_.clear();
    types_.clear();
    factors_.clear();
}

const std::vector<const StatData*>& StatDB::getStatList(int grouping) const
{
    static const std::vector<const StatData*> none;
    const auto found = groupings_.find(grouping);
    return found == groupings_.end() ? none : found->second;
}

HeroStatFactorData StatDB::getFactors(int grade) const
{
    // The map runs from high to low, so lower_bound() yields the highest grade that is not above
    // the given one: with rows for 1, 3 and 5, grade 4 gets row 3. Below the lowest row the
    // defaults apply, which are full rates.
    const auto found = factors_.lower_bound(grade);
    return found == factors_.end() ? HeroStatFactorData() : found->second;
}

}  // namespace DB
