/*
 * Keeps the crafting tables and the player's record for each craft type, and carries out crafts.
 * load() reads the tables and link() attaches the rows for the player's level to each record,
 * again after syncRecord() has changed that level. craftCreate() works out the price, takes the
 * payment, sends the request and settles when the answer comes. The crafted items arrive
 * separately through syncCreateItems(), and getCreateItemList() turns their ids into item data.
 */
#include "smith/craft/CraftDB.h"

#include "foundation/VMHelper.h"
#include "items/data/KorvoItemController.h"
#include "net/SyncResController.h"
#include "net/V2SM.h"

namespace DB {

using namespace engine;
using namespace Struct::Craft;
using GameServer::V2Type;

namespace {

constexpr Column<CostData> kCostColumns[] = {
    {"Id", &CostData::Id},
    {"CraftType", &CostData::CraftType},
    {"Level", &CostData::Level},
    {"ItemCategory", &CostData::ItemCategory},
    {"ItemId", &CostData::ItemId},
    {"Quantity", &CostData::Quantity},
    {"SeperateType", &CostData::SeperateType},
};
constexpr Column<LevelData> kLevelColumns[] = {
    {"Id", &LevelData::Id},
    {"CraftType", &LevelData::CraftType},
    {"Level", &LevelData::Level},
    {"Exp", &LevelData::Exp},
    {"Level1Grade", &LevelData::Level1Grade},
    {"Level2Grade", &LevelData::Level2Grade},
    {"Level3Grade", &LevelData::Level3Grade},
    {"Level4Grade", &LevelData::Level4Grade},
    {"Name", &LevelData::Name},
    {"Skin", &LevelData::Skin},
    {"DetailsText", &LevelData::DetailsText},
};
constexpr Column<UpgradeData> kUpgradeColumns[] = {
    {"Id", &UpgradeData::Id}, {"CraftType", &UpgradeData::CraftType}, {"Level", &UpgradeData::Level}, {"MaxExp", &UpgradeData::MaxExp}};
constexpr Column<TicketData> kTicketColumns[] = {
    {"Id", &TicketData::Id}, {"CraftType", &TicketData::CraftType}, {"TicketItemId", &TicketData::TicketItemId}};
constexpr Column<UserData> kInfoColumns[] = {{"CraftType", &UserData::CraftType}};

// The server receives these numbers as PayBuy, so they must keep their values.
enum PayBuy : int { WithMaterials = 0, WithRubies = 1, WithTickets = 2 };

}  // namespace

CraftDB::CraftDB()
{
    // The strings after each method name its arguments in the order of its parameters, so the two
    // have to change together.
    add<Op::GetData>("GetUserData", &CraftDB::find, "CraftType");
    add<Op::GetData>("GetTicketData", &CraftDB::getTicketData, "CraftType");
    add<Op::GetList>("GetSelectedCostList", &CraftDB::getSelectedCostList, "CraftType", "ItemId");
    add<Op::GetList>("GetCreateItemList", &CraftDB::getCreateItemList);
    add<Op::CallbackData>("Create", &CraftDB::craftCreate, "CraftType", "ItemId", "BuyCount");
    add<Op::Sync>("SyncData", &CraftDB::syncRecord);
    add<Op::Sync>("SyncListCreateItems", &CraftDB::syncCreateItems);
}

void CraftDB::load(const TSqliteConnection& connection)
{
    costs_.load(connection, "SELECT * FROM tb_craft_cost", kCostColumns);
    levels_.load(connection, "SELECT * FROM tb_craft_level", kLevelColumns);
    upgrades_.load(connection, "SELECT * FROM tb_craft_upgrade", kUpgradeColumns);
    tickets_.load(connection, "SELECT * FROM tb_craft_ticket", kTicketColumns);
    // The records come last because linking searches the other tables. Only the craft type is read
    // from this table; Level and Exp are filled in by syncRecord().
    records_.load(connection, "SELECT * FROM tb_craft_info", kInfoColumns);
    for (Record& record : records_) {
        record.TicketData = tickets_.findBy(&TicketData::CraftType, record.CraftType);
        link(record);
    }
}

void CraftDB::clear()
{
    // The records go first, since they hold pointers to rows of the tables cleared after them.
    records_.clear();
    costs_.clear();
    levels_.clear();
    upgrades_.clear();
    tickets_.clear();
    createdIds_.clear();
}

/// A level above the table's last one uses the last one's rows.
void CraftDB::link(Record& record)
{
    int level = 0;
    for (const LevelData& row : levels_) {
        // Finds the highest listed level that the player has reached: with rows up to 10, a player
        // at 12 gets 10. The same number then selects the costs and upgrades, so those tables need
        // rows for the levels listed here.
        if (row.CraftType == record.CraftType && row.Level <= record.Level) level = std::max(level, row.Level);
    }
    const auto isOwn = [&](const auto& row) { return row.CraftType == record.CraftType && row.Level == level; };
    record.CostList = costs_.where(isOwn);
    // Without a matching row the record keeps the pointer it had, whereas the cost list above is
    // replaced even by an empty one.
    if (const auto rows = levels_.where(isOwn); !rows.empty()) record.LevelData = rows.front();
    if (const auto rows = upgrades_.where(isOwn); !rows.empty()) record.UpgradeData = rows.front();
}

// ---- Crafting

std::vector<CostData*> CraftDB::getSelectedCostList(int craftType, int itemId) const
{
    const Record* record = find(craftType);
    if (!record) return {};
    // This is a copy, so the erasing below leaves the record's own list whole.
    auto costs = record->CostList;
    const auto chosen = std::ranges::find(costs, itemId, &CostData::ItemId);
    if (chosen == costs.end()) return {};
    // A cost with a SeperateType other than 0 pays for the craft alone; those with 0 are paid
    // together. Given A and B with 0 and C with 1, choosing C returns only C, and choosing A or B
    // returns both A and B.
    if ((*chosen)->SeperateType != 0) return {*chosen};
    std::erase_if(costs, [](const CostData* cost) { return cost->SeperateType != 0; });
    return costs;
}

Price CraftDB::getPrice(int craftType, int itemId, int count) const
{
    const Record* record = find(craftType);
    // A ticket pays for one item and isn't in the cost list, so it is priced here: 3 crafts take 3
    // tickets.
    if (record && record->isTicket(itemId)) return {{record->TicketData->ItemCategory, itemId, std::int64_t(count)}};
    Price price;
    // The quantity is widened before it is multiplied, so a large count can't overflow an int. An
    // unknown type or item adds no costs and returns an empty price.
    for (const CostData* cost : getSelectedCostList(craftType, itemId))
        price.emplace_back(cost->ItemCategory, cost->ItemId, std::int64_t(cost->Quantity) * count);
    return price;
}

void CraftDB::craftCreate(int craftType, int itemId, int count, Callback<void(Record*)> done)
{
    const Record* record = find(craftType);
    if (!record || count < 1 || count == VMHelper::ABSENT) return done(nullptr);
    const Price price = getPrice(craftType, itemId, count);
    // The payment is taken before the request goes out, and the callback holds a copy of it until
    // the answer settles it. If it can't be taken, nothing is sent.
    const Payment payment = Payment::take(price);
    if (!payment) return done(nullptr);

    createdIds_.clear();  // an answer without a list must not show the last craft again
    const bool hasRubies = std::ranges::count(price, int(ItemCategory::Ruby), &Cost::category) > 0;
    // A ticket is tested first. Otherwise a single ruby cost among the materials is enough to make
    // it a ruby payment.
    const int payBuy = record->isTicket(itemId) ? WithTickets : hasRubies ? WithRubies : WithMaterials;
    const V2Type type = count == 1 ? V2Type::CraftSelect : V2Type::CraftSelectMultiple;
    const ValueMap parameters{{"CraftType", craftType}, {"PayBuy", payBuy}, {"ItemId", itemId}, {"BuyCount", count}};
    V2SM::getInstance()->send(type, parameters, [this, craftType, type, payment, done](int code) {
        // The record is looked up again rather than captured, because the tables may have been
        // reloaded while the request was under way.
        if (payment.settle(code)) return done(find(craftType));
        // A shortage means that the server counts fewer resources than the client did. The amounts
        // are fetched again before the failure is reported, so the caller then sees the corrected
        // ones. Each path calls done once.
        if (!isShortage(code)) return done(nullptr);
        SyncResController::getInstance()->syncResourceByV2Type(type, [done] { done(nullptr); });
    });
}

CraftDB::Kinds CraftDB::getCreateItemList() const
{
    Kinds kinds;
    for (const int id : createdIds_) {
        // Ids without item data are left out, so the result can be shorter than the server's list.
        // Repeated ids stay, one entry for each crafted item.
        if (const auto* kind = KorvoItemController::getInstance()->getBasicData(ItemType::Equipment, id)) kinds.push_back(kind);
    }
    return kinds;
}

// ---- The server's answers

void CraftDB::syncRecord(const json::Value& object)
{
    Record* record = find(json::getInt(object, "CraftType"));
    // An answer for a craft type that isn't loaded is ignored; no record is created for it.
    if (!record) return;
    record->Level = json::getInt(object, "Level");
    record->Exp = json::getInt(object, "Exp");
    // Costs, level data and upgrade data belong to the old level until they are linked again.
    link(*record);
}

void CraftDB::syncCreateItems(const json::Value& list)
{
    // Each list replaces the one before, so items from separate crafts don't add up.
    createdIds_.clear();
    for (const json::Value& entry : json::items(list)) createdIds_.push_back(json::getInt(entry, "ItemId"));
}

}  // namespace DB
