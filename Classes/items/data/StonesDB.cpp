#include "items/data/StonesDB.h"

namespace DB {

using Struct::UserStoneData;

namespace {

constexpr Column<UserStoneData> kColumns[] = {
    {"Id", &UserStoneData::Id},       {"EquipmentType", &UserStoneData::EquipmentType},
    {"Grade", &UserStoneData::Grade}, {"Name", &UserStoneData::Name},
    {"Icon", &UserStoneData::Icon},   {"InboxIcon", &UserStoneData::InboxIcon},
};

}  // namespace

StonesDB::StonesDB()
{
    add<Op::GetList>("ItemList", &StonesDB::all);
    addSyncEach("SyncItemList", &StonesDB::syncStone);
    addSyncEach("SyncRelicStone", &StonesDB::syncRelicStone);
}

void StonesDB::load(const TSqliteConnection& connection)
{
    loadStock(connection, "SELECT * FROM tb_item_stone", kColumns, ItemCategory::Stone);
    loadStock(connection, "SELECT * FROM tb_item_stone_relic", kColumns, ItemCategory::RelicStone);
}

}  // namespace DB
