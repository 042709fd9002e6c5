/*
 * Fills the owned effects from their table, matching each column to the struct field that takes
 * its value.
 */
#include "stats/OwnedStatDB.h"

namespace DB {

using Struct::OwnedStatData;

namespace {

constexpr Column<OwnedStatData> kColumns[] = {
    {"Id", &OwnedStatData::Id},
    {"OwnedGroup", &OwnedStatData::OwnedGroup},
    {"StatGroupGrouping", &OwnedStatData::StatGroupGrouping},
};

}  // namespace

void OwnedStatDB::load(const TSqliteConnection& connection) { effects_.load(connection, "SELECT * FROM tb_stat_owned", kColumns); }

}  // namespace DB
