#include "shop/data/ConvenientDB.h"

#include "engine/core/Pending.h"

namespace DB {

using Struct::ConvenientData;

namespace {

constexpr Column<ConvenientData> kColumns[] = {
    {"Id", &ConvenientData::Id},       {"RequestType", &ConvenientData::RequestType}, {"ItemCategory", &ConvenientData::ItemCategory},
    {"Price", &ConvenientData::Price}, {"Description", &ConvenientData::Description},
};

}  // namespace

ConvenientDB::ConvenientDB()
{
    add<Op::GetData>("GetConvenientData", &ConvenientDB::find, "RequestType");
    PENDING("buying a convenience, and the sync of its answer");
}

void ConvenientDB::load(const TSqliteConnection& connection) { prices_.load(connection, "SELECT * FROM tb_item_convenient", kColumns); }

}  // namespace DB
