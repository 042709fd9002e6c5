/*
 * Reads the two income bonus tables into typed rows through the column lists below, and finds an
 * item's bonus rows by id and grade. An item may have several rows at a grade, or none.
 */
#include "stats/CollectStatDB.h"

#include "stats/CollectStatManager.h"

namespace DB {

using Struct::CollectStatData;
using Struct::CollectTypeData;

namespace {

constexpr Column<CollectTypeData> kTypeColumns[] = {
    {"Id", &CollectTypeData::Id},
    {"Icon", &CollectTypeData::Icon},
    {"Name", &CollectTypeData::Name},
    {"DetailsText", &CollectTypeData::DetailsText},
};

constexpr Column<CollectStatData> kStatColumns[] = {
    {"Id", &CollectStatData::Id},
    {"ItemId", &CollectStatData::ItemId},
    {"Grade", &CollectStatData::Grade},
    {"CollectType", &CollectStatData::CollectType},
    {"BasicRate", &CollectStatData::BasicRate},
    {"BuildUpRate", &CollectStatData::BuildUpRate},
};

}  // namespace

void CollectStatDB::load(const TSqliteConnection& connection)
{
    types_.load(connection, "SELECT * FROM tb_type_collect", kTypeColumns);
    stats_.load(connection, "SELECT * FROM tb_stat_collect", kStatColumns);
}

// The manager keeps sums worked out from these rows, so it is reset together with them. Otherwise
// it would go on giving bonuses from data that is no longer loaded.
void CollectStatDB::clear()
{
    CollectStatManager::getInstance()->dailyReset();
    types_.clear();
    stats_.clear();
}

std::vector<CollectStatData*> CollectStatDB::getStats(int itemId, int grade)
{
    return stats_.where([&](const CollectStatData& row) { return row.ItemId == itemId && row.Grade == grade; });
}

}  // namespace DB
