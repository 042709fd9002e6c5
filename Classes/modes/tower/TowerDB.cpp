/*
 * Keeps the towers, floors, rewards and prices together with the player's records, and answers
 * queries on them by name. load reads the fixed rows from SQLite, while the sync methods put the
 * server's JSON on top. A request goes out through V2SM and its callback then reads the tables,
 * not a copy of the answer. Rows are linked by pointers, and relink renews those that depend on
 * the player's progress. syncTowerResource has to come first, as the other syncs of tickets,
 * progress and prices do nothing without a record.
 */
#include "modes/tower/TowerDB.h"

#include "battle/stage/PlayMode.h"
#include "battle/stage/StageModeDB.h"
#include "data/DataHelper.h"
#include "items/data/Payment.h"
#include "net/V2HttpSession.h"
#include "net/V2SM.h"
#include "ui/popups/PopupCreator.h"

namespace DB {

using namespace engine;
using namespace Struct::Tower;
using GameServer::V2Type;

namespace {

constexpr Column<InfoData> kTowerColumns[] = {
    {"Id", &InfoData::Id},
    {"EnterLimit", &InfoData::EnterLimit},
    {"EnterResetType", &InfoData::EnterResetType},
    {"RankResetType", &InfoData::RankResetType},
    {"DungeonName", &InfoData::DungeonName},
    {"Icon", &InfoData::Icon},
};

// These values replace the ones loaded from the database, while name and icon stay as loaded.
// UserCount comes only from here.
constexpr Column<InfoData> kServerTower[] = {
    {"EnterLimit", &InfoData::EnterLimit},
    {"EnterResetType", &InfoData::EnterResetType},
    {"RankResetType", &InfoData::RankResetType},
    {"UserCount", &InfoData::UserCount},
};

// The floor's setting and Reward aren't columns; load links them afterwards.
constexpr Column<LevelData> kFloorColumns[] = {
    {"Id", &LevelData::Id},
    {"DungeonId", &LevelData::DungeonId},
    {"Zone", &LevelData::Zone},
    {"Rank", &LevelData::Rank},
    {"MobSettingId", &LevelData::MobSettingId},
    {"ZoneSettingId", &LevelData::ZoneSettingId},
    {"BattleTime", &LevelData::BattleTime},
    {"WeakTime", &LevelData::WeakTime},
    {"DropCode", &LevelData::DropCode},
    {"ELType", &LevelData::ELType},
    {"Icon", &LevelData::Icon},
    {"CombatRate", &LevelData::CombatRate},
};

constexpr Column<RewardData> kRewardColumns[] = {
    {"Id", &RewardData::Id},
    {"DungeonCode", &RewardData::DungeonCode},
    {"Rank", &RewardData::Rank},
    {"ItemCategory", &RewardData::ItemCategory},
    {"ItemId", &RewardData::ItemId},
    {"Quantity", &RewardData::Quantity},
    {"VIPRewardId", &RewardData::VIPRewardId},
    {"VIPItemCategory", &RewardData::VIPItemCategory},
    {"VIPRewardItemId", &RewardData::VIPRewardItemId},
    {"VIPRewardQuantity", &RewardData::VIPRewardQuantity},
};

// Prices aren't loaded from the database; they arrive one by one in syncEnterTicketCost.
constexpr Column<CostData> kCost[] = {
    {"Id", &CostData::Id},
    {"DungeonCode", &CostData::DungeonCode},
    {"ExtraCount", &CostData::ExtraCount},
    {"ItemCategory", &CostData::ItemCategory},
    {"ItemId", &CostData::ItemId},
    {"Quantity", &CostData::Quantity},
};

// Separate from kClimb because a ticket sync reads only these two, whereas a sync of the whole
// record reads both lists.
constexpr Column<UserData> kTickets[] = {{"EnterTicket", &UserData::EnterTicket}, {"ExtraCount", &UserData::ExtraCount}};

constexpr Column<UserData> kClimb[] = {
    {"UserId", &UserData::UserId},
    {"UserRank", &UserData::UserRank},
    {"EnterTime", &UserData::EnterTime},
    {"LastRank", &UserData::LastRank},
    {"LastRankEnterCount", &UserData::LastRankEnterCount},
};

// "Ranks" is the place in the ranking here and "TowerRanks" the floor. In syncUserReward, "Ranks"
// is a floor.
constexpr Column<RankData> kListedPlace[] = {
    {"UserId", &RankData::UserId},       {"DungeonTowerId", &RankData::DungeonTowerId},
    {"TowerRanks", &RankData::LastRank}, {"Ranks", &RankData::UserRank},
    {"RewardId", &RankData::RewardId},   {"Nickname", &RankData::Nickname},
};

std::vector<RankData> readPage(const json::Value& list)
{
    std::vector<RankData> page;
    for (const auto& place : json::items(list)) readRecord<RankData>(place, kListedPlace, page.emplace_back());
    return page;
}

}  // namespace

TowerDB::TowerDB()
{
    // The names after each method stand for its parameters in order, here towerId and rank.
    add<Op::GetData>("GetTowerLevelData", &TowerDB::getLevelData, "DungeonId", "Rank");
    add<Op::GetList>("GetTowerLevelList", &TowerDB::getLevelList, "DungeonId");
    add<Op::GetList>("DB::Query::Tower::GetTowerList", &TowerDB::getTowerList);
    add<Op::CallbackData>("BuyEnterTicket", &TowerDB::callbackBuyEnterTicket, "DungeonId");
    add<Op::CallbackData>("CollectReward", &TowerDB::callbackCollectReward, "DungeonId", "Rank");
    add<Op::CallbackData>("DB::Query::Tower::CollectVIPReward", &TowerDB::callbackCollectVIPReward, "DungeonId", "Rank");
    add<Op::CallbackList>("CallUserTowerRankingList", &TowerDB::callUserRankingList, "DungeonId", "PageNo");
    add<Op::CallbackList>("DB::Query::Tower::CallUserPrevRankingList", &TowerDB::callUserPrevRankingList, "DungeonId", "PageNo");
    addSyncEach("SyncTowerResource", &TowerDB::syncTowerResource);
    // The list and the single record share one handler, which takes one object. The ranking lists
    // below use the plain Sync instead, because their handler replaces a whole page and needs the
    // complete list.
    addSyncEach("SyncUserTowerList", &TowerDB::syncUserTowerData);
    add<Op::Sync>("SyncUserTowerData", &TowerDB::syncUserTowerData);
    add<Op::Sync>("SyncEnterTicketData", &TowerDB::syncEnterTicketData);
    addSyncEach("SyncEnterTicketCostList", &TowerDB::syncEnterTicketCost);
    addSyncEach("SyncUserRewardTowerList", &TowerDB::syncUserReward);
    add<Op::Sync>("SyncTowerUserRank", &TowerDB::ignore);  // the player's record already has it
    add<Op::Sync>("SyncUserTowerRankingList", &TowerDB::syncUserRankingList);
    add<Op::Sync>("DB::Query::Tower::SyncPrevUserRankingList", &TowerDB::syncUserPrevRankingList);
}

void TowerDB::load(const TSqliteConnection& connection)
{
    towers_.load(connection, "SELECT * FROM tb_dungeon_tower_info", kTowerColumns);
    rewards_.load(connection, "SELECT * FROM tb_dungeon_tower_reward", kRewardColumns);
    floors_.load(connection, "SELECT * FROM tb_dungeon_tower_level", kFloorColumns);

    // Linked only after all three tables are loaded, since the links join their rows. A reward
    // without a floor is skipped, and a floor without a reward keeps its null pointer.
    for (Floor& floor : floors_) floor.setting = table<StageModeDB>().getZoneSettingData(floor.ZoneSettingId);
    for (RewardData& reward : rewards_) {
        if (Floor* floor = getLevelData(reward.DungeonCode, reward.Rank)) floor->Reward = &reward;
    }
}

void TowerDB::clear()
{
    // The tables are emptied together: records point to towers, floors and prices, and floors
    // point to rewards, so emptying just one would leave pointers to rows that are gone.
    records_.clear();
    towers_.clear();
    floors_.clear();
    rewards_.clear();
    costs_.clear();
    ranking_.clear();
    prevRanking_.clear();
}

LevelData* TowerDB::getLevelData(int towerId, int rank)
{
    const auto found = std::ranges::find_if(floors_, [&](const Floor& floor) { return floor.DungeonId == towerId && floor.Rank == rank; });
    // Null is an ordinary result: relink counts on it when there is no floor above the last one
    // cleared.
    return found == floors_.end() ? nullptr : &*found;
}

std::vector<LevelData*> TowerDB::getLevelList(int towerId)
{
    return sortedBy(floors_.where([&](const Floor& floor) { return floor.DungeonId == towerId; }), &Floor::Rank, std::greater());
}

// --- Requests

void TowerDB::callbackBuyEnterTicket(int towerId, Done done)
{
    const Record* record = findRecord(towerId);
    // Refused before anything is paid: there is no record, the extra entries of this period are
    // used up, or no price is known.
    if (!record || record->ExtraCount >= record->MaxExtraCount || !record->NextCost) return done(nullptr);
    const Payment payment = Payment::take({{record->NextCost->ItemCategory, record->NextCost->ItemId, record->NextCost->Quantity}});
    if (!payment) return done(nullptr);

    const ValueMap ticket = {{"PlayType", int(PlayType::Tower)}, {"DungeonCode", towerId}};
    V2SM::getInstance()->send(V2Type::BuyTowerExtraCount, ticket, [this, towerId, payment, done](int code) {
        // The payment was taken before sending and is settled with the answer's code, before the
        // caller continues. The record is looked up anew, since the tables may have been cleared
        // while waiting.
        payment.settle(code);
        done(findRecord(towerId));
    });
}

void TowerDB::collect(bool ofPass, int towerId, int rank, AnswerCallback done)
{
    const V2Type type = ofPass ? V2Type::DoUserTowerVIPReward : V2Type::DoUserTowerReward;
    V2SM::getInstance()->send(type, {{"DungeonId", towerId}, {"Rank", rank}}, [=, this](const ServerAnswer& answer) {
        const Floor* floor = getLevelData(towerId, rank);
        // The floor is looked up when the answer arrives, not when the request is sent, and the
        // reward counts as collected only if the code is 0. ofPass decides which of the two flags
        // is set.
        if (answer == 0 && floor && floor->Reward) (ofPass ? floor->Reward->IsVIPReceive : floor->Reward->IsReceive) = true;
        done(answer);
    });
}

void TowerDB::collectAndShow(bool ofPass, int towerId, int rank, Done done)
{
    // Checked before sending because a null result tells the caller that no request was made.
    if (!findRecord(towerId) || !getLevelData(towerId, rank)) return done(nullptr);
    collect(ofPass, towerId, rank, [=, this](const ServerAnswer& answer) {
        PopupCreator::createRewardPopup(answer.rewards.take());
        done(findRecord(towerId));
    });
}

void TowerDB::askPage(bool previous, int towerId, int page, PageDone done)
{
    // The answer's callback reads the page from this vector, which syncUserRankingList or
    // syncUserPrevRankingList fills. The sync therefore has to be handled before the callback
    // runs.
    auto* places = previous ? &prevRanking_ : &ranking_;
    places->clear();  // there is no sync for an empty page

    const V2Type type = previous ? V2Type::GetTowerPrevRankRecordUserList : V2Type::GetTowerRankRecordUserList;
    V2SM::getInstance()->send(type, {{"DungeonId", towerId}, {"PageNo", page}}, [places, done](int code) {
        if (code != 0) return;  // no callback, not even with an empty page: ui/Request.h releases the caller
        std::vector<Place*> rows;
        // Points into the vector itself, so the next page of the same ranking makes these rows
        // invalid.
        for (Place& place : *places) rows.push_back(&place);
        done(sortedBy(rows, &Place::UserRank));
    });
}

// --- The server's answers

void TowerDB::relink(Record& record)
{
    // With LastRank 7 the player stands before floor 8. After the top floor nothing is found and
    // the pointer becomes null. Call this after each change of LastRank, ExtraCount or the prices.
    record.CurrentLevel = getLevelData(record.DungeonTowerId, record.LastRank + 1);
    // After 2 extra entries the price is that of the third. If there is no such row, the former
    // price stays, and the comparison with MaxExtraCount ends the sale: at 3 of 3 the purchase is
    // refused.
    if (const CostData* next = costs_.find(record.ExtraCount + 1)) record.NextCost = next;
}

/// Creates the player's record. Its empty time means that it is outdated, so the tower's screen fetches it unless it arrives before.
void TowerDB::syncTowerResource(const json::Value& tower)
{
    const int id = json::getInt(tower, "Id");
    // An existing row is updated in place, not added again, and the same goes for the record
    // below.
    InfoData* info = towers_.find(id) ? towers_.find(id) : towers_.add({.Id = id});
    readRecord<InfoData>(tower, kServerTower, *info);

    Record* record = findRecord(id) ? findRecord(id) : records_.add({.DungeonTowerId = id});
    record->UserId = int(GameServer::V2HttpSession::getInstance()->getPID());
    // Starting values until the player's own data arrives: all free entries, no floor cleared and
    // the place equal to the number of users. With LastRank 0, relink then sets floor 1 as the
    // current level.
    record->EnterTicket = info->EnterLimit;
    record->EnterTime.clear();
    record->LastRank = 0;
    record->UserRank = info->UserCount;
    record->RepeatCount = json::getInt(tower, "RepeatCount");
    record->Info = info;
    relink(*record);
}

void TowerDB::syncUserTowerData(const json::Value& object)
{
    if (Record* record = findRecord(json::getInt(object, "DungeonTowerId"))) readRecord<Record>(object, kClimb, *record);
    // Has to follow the reading of kClimb, because this call limits LastRank and
    // LastRankEnterCount and relinks the record. It takes the tickets from the same object.
    syncEnterTicketData(object);
}

void TowerDB::syncEnterTicketData(const json::Value& object)
{
    Record* record = findRecord(json::getInt(object, "DungeonTowerId"));
    if (!record) return;
    readRecord<Record>(object, kTickets, *record);
    // Limited before relink, which adds 1 to two of these counts: a LastRank of -1 becomes 0 and
    // leads to floor 1, and a huge number can't overflow.
    for (int* count : {&record->LastRank, &record->ExtraCount, &record->LastRankEnterCount}) *count = std::clamp(*count, 0, 1'000'000);
    relink(*record);
}

/// The list has the prices of entries for all modes.
void TowerDB::syncEnterTicketCost(const json::Value& object)
{
    CostData cost;
    readRecord<CostData>(object, kCost, cost);
    // Prices for other modes are skipped. Prices that arrive before the first record are dropped
    // too, so the records have to exist by then.
    if (cost.DungeonCode != int(PlayType::Tower) || records_.size() == 0) return;

    costs_.add(cost);
    for (Record& record : records_) {
        // The highest count with a price is the limit, in whatever order the rows come: 2, 3 and 1
        // give 3. Each record is relinked at once, as the new row may be its next price.
        record.MaxExtraCount = std::max(record.MaxExtraCount, cost.ExtraCount);
        relink(record);
    }
}

/// The server doesn't send the tower's id here.
void TowerDB::syncUserReward(const json::Value& object)
{
    RewardData* reward = rewards_.findBy(&RewardData::Rank, json::getInt(object, "Ranks"));
    if (!reward) return;
    const int passRewardId = json::getInt(object, "RewardVipId");
    reward->IsReceive = json::getInt(object, "IsReceive") == 1;
    // The check for 0 matters for rewards without a pass part: their VIPRewardId is 0, and a
    // RewardVipId of 0 would otherwise count as collected.
    reward->IsVIPReceive = passRewardId != 0 && passRewardId == reward->VIPRewardId;
}

// Replaces the whole page, which ends the validity of the rows that askPage handed out for this
// ranking.
void TowerDB::syncUserRankingList(const json::Value& list) { ranking_ = readPage(list); }

void TowerDB::syncUserPrevRankingList(const json::Value& list) { prevRanking_ = readPage(list); }

}  // namespace DB
