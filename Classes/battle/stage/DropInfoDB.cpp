#include "battle/stage/DropInfoDB.h"

namespace DB {

using Struct::DropInfoData;

namespace {

constexpr Column<DropInfoData> kColumns[] = {
    {"Id", &DropInfoData::Id},         {"DropCode", &DropInfoData::DropCode}, {"ItemCategory", &DropInfoData::ItemCategory},
    {"ItemId", &DropInfoData::ItemId}, {"Quantity", &DropInfoData::Quantity}, {"Rate", &DropInfoData::Rate},
};

}  // namespace

DropInfoDB::DropInfoDB() { add<Op::GetList>("GetDropInfoList", &DropInfoDB::getDropInfoList, "DropCode"); }

void DropInfoDB::load(const TSqliteConnection& connection) { drops_.load(connection, "SELECT * FROM tb_drop_info", kColumns); }

std::vector<DropInfoData*> DropInfoDB::getDropInfoList(int dropCode)
{
    return sortedBy(drops_.where([dropCode](const DropInfoData& drop) { return drop.DropCode == dropCode; }), &DropInfoData::Id);
}

}  // namespace DB
