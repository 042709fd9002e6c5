#include "purchase/VIPDB.h"

namespace DB {

using Struct::VIPData;
namespace json = engine::json;

namespace {

constexpr Column<VIPData> kColumns[] = {
    {"Id", &VIPData::Id},     {"PassType", &VIPData::PassType},   {"Name", &VIPData::Name},
    {"Icon", &VIPData::Icon}, {"InboxIcon", &VIPData::InboxIcon}, {"DetailsText", &VIPData::DetailsText},
    {"Etc", &VIPData::Etc},
};

}  // namespace

VIPDB::VIPDB()
{
    addSyncEach("SyncUserDataList", &VIPDB::syncOwned);
    add<Op::Sync>("SyncUserBuy", &VIPDB::syncBought);
}

void VIPDB::clear()
{
    VIPManager::getInstance()->dailyReset();
    passes_.clear();
}

void VIPDB::load(const TSqliteConnection& connection)
{
    passes_.load(connection, "SELECT * FROM tb_item_pass", kColumns);
    for (VIPData& pass : passes_) VIPManager::getInstance()->addVIPData(&pass);
}

void VIPDB::syncOwned(const json::Value& record)
{
    if (VIPData* pass = passes_.find(json::getInt(record, "PassId"))) pass->active = json::getInt(record, "Quantity") > 0;
}

void VIPDB::syncBought(const json::Value& answer)
{
    if (!answer.IsObject()) return;
    if (VIPData* pass = passes_.find(json::getInt(answer, "ShopId"))) pass->active = json::getInt(answer, "BuySuccess") > 0;
}

}  // namespace DB
