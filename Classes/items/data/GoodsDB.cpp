/*
 * Fills one stock table from three SQLite tables with the same columns, each under its own item
 * category, and offers lookup, listing and quantity sync by name.
 */
#include "items/data/GoodsDB.h"

namespace DB {

using Struct::GoodsData;

namespace {

constexpr Column<GoodsData> kColumns[] = {
    {"Id", &GoodsData::Id},
    {"Name", &GoodsData::Name},
    {"Icon", &GoodsData::Icon},
    {"InboxIcon", &GoodsData::InboxIcon},
    {"DetailsText", &GoodsData::DetailsText},
    {"Etc", &GoodsData::Etc},
};

}  // namespace

GoodsDB::GoodsDB()
{
    add<Op::GetData>("GetGoodsData", &GoodsDB::find, "Id");
    add<Op::GetList>("GetGoodsList", &GoodsDB::all);
    // syncGoods takes a single record, hence addSyncEach, where EquipmentDB's syncItemList takes
    // the whole list.
    addSyncEach("SyncGoodsList", &GoodsDB::syncGoods);
}

void GoodsDB::load(const TSqliteConnection& connection)
{
    loadStock(connection, "SELECT * FROM tb_item_goods", kColumns, ItemCategory::Goods);
    loadStock(connection, "SELECT * FROM tb_item_package", kColumns, ItemCategory::Package);
    loadStock(connection, "SELECT * FROM tb_item_gold_collect", kColumns, ItemCategory::GoldCollect);
}

}  // namespace DB
