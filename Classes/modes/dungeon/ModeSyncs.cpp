/*
 * Registers the handlers for the server's answers and writes what they bring into the rows that
 * ModeDB holds. Values that belong to the player, such as tickets, are copied into every row of
 * their kind, so that a screen can read them from whichever level it has. The treasure handlers
 * also move the choices in ModeDataManager, to match the dealt cards and the pick. Prices have to
 * arrive before the tickets, because the ticket handler looks up the next price among them.
 */
#include "app/PlayerPrefs.h"
#include "app/Renewal.h"
#include "app/TimeManager.h"
#include "battle/stage/PlayCounters.h"
#include "battle/stage/PlayMode.h"
#include "modes/dungeon/ModeDB.h"
#include "modes/dungeon/ModeDataManager.h"
#include "net/V2SM.h"

/// Updates the dungeons' levels from the server's answers.
namespace DB {

using namespace engine;
using json::getInt;

namespace {

const RenewAt dailyDungeons(Turn::Day, {10113, 10086});
// The reply's callback does nothing itself, but its copy of the turn lives for as long as the
// callback does.
const RenewAt treasureTickets(Turn::Day, [](const Renewing& turn) {
    V2SM::getInstance()->send(GameServer::V2Type::DungeonTreasureCheckTicket, [turn](int) {});
});

using Treasure = ModeDB::Treasure;
using Cost = Struct::Renew::TreasureModeCostData;

// Seconds; the least that the boss handlers accept as a time, so a record of 0 becomes 0.1.
constexpr float kShortestTime = 0.1f;

constexpr Column<Cost> kCostMembers[] = {
    {"Id", &Cost::Id},
    {"DungeonCode", &Cost::DungeonCode},
    {"ExtraCount", &Cost::ExtraCount},
    {"ItemCategory", &Cost::ItemCategory},
    {"ItemId", &Cost::ItemId},
    {"Quantity", &Cost::Quantity},
};

// The columns that the server may overwrite in a level. Its DungeonCode goes into DungeonId.
// Progress, tickets and the row's own Id aren't listed, so they stay as they are.
constexpr Column<Treasure> kTreasureMembers[] = {
    {"DungeonCode", &Treasure::DungeonId},           {"Difficulty", &Treasure::Difficulty},       {"RewardItemId", &Treasure::RewardItemId},
    {"ItemCategory", &Treasure::ItemCategory},       {"QuantityLimit", &Treasure::QuantityLimit}, {"QuantityOnce", &Treasure::QuantityOnce},
    {"QuantityMax", &Treasure::QuantityMax},         {"TimeLimit", &Treasure::TimeLimit},         {"RewardBuffId", &Treasure::RewardBuffId},
    {"InstantQuantity", &Treasure::InstantQuantity},
};

bool isOfAnEarlierDay(const json::Value& record)
{
    const auto* clock = TimeManager::getInstance();
    return clock->isResetChecker(ResetType::Daily, clock->getTimeStamp(json::getText(record, "EnterTime")));
}

ModeDataManager& choices() { return *ModeDataManager::getInstance(); }

}  // namespace

// Handlers added with addSyncEach take one record of a list at a time, the others the whole
// answer. That is why syncUserTreasureTicket can serve both a list and a single record. A handler
// that returns an int reports kTicketsAreStale or 0.
void ModeDB::addSyncs()
{
    addSyncEach("SyncUserBossDataList", &ModeDB::syncUserBossRecord);
    add<Op::Sync>("SyncUserBossData", &ModeDB::syncUserBossData);
    add<Op::Sync>("SyncDailyDataList", &ModeDB::syncDailyDataList);
    add<Op::Sync>("SyncUserDailyData", &ModeDB::syncUserDailyData);
    add<Op::Sync>("RenewSyncUserDailyDungeonNow", &ModeDB::syncUserDailyDungeonNow);
    addSyncEach("SyncUserDailyTicket", &ModeDB::syncUserDailyTicket);
    add<Op::Sync>("RenewSyncUserTreasureList", &ModeDB::syncUserTreasureList);
    add<Op::Sync>("RenewSyncUserTreasureData", &ModeDB::syncUserTreasureData);
    addSyncEach("SyncUserTreasureTicketList", &ModeDB::syncUserTreasureTicket);
    add<Op::Sync>("RenewSyncUserTicket", &ModeDB::syncUserTreasureTicket);
    add<Op::Sync>("RenewSyncBuyTicketCost", &ModeDB::syncBuyTicketCost);
    addSyncEach("RenewSyncUserTreasureLevelData", &ModeDB::syncUserTreasureLevel);
    addSyncEach("RenewSyncUserTreasureLevelList", &ModeDB::syncUserTreasureLevel);
    addSyncEach("RenewSyncTreasureLevelList", &ModeDB::syncTreasureLevel);
    add<Op::Sync>("RenewSyncSelectGroupTreasure", &ModeDB::syncSelectGroupTreasureData);
    add<Op::Sync>("RenewSyncSelectTreasure", &ModeDB::syncSelectTreasureData);
}

// --- Boss and relic dungeons

void ModeDB::syncUserBossRecord(const Json& record)
{
    Boss* level = bosses_.find(getInt(record, "BossBattleLevelId"));
    if (!level) return;
    level->ClearCount = getInt(record, "ClearCount");
    // The server counts in tenths of a second: 423 becomes 42.3.
    level->BestTime = std::max(float(getInt(record, "BestTime")) / 10, kShortestTime);
    shareProgress(*level);
}

void ModeDB::syncUserBossData(const Json& result)
{
    Boss* level = bosses_.find(getInt(result, "PlayTarget"));
    const int outcome = getInt(result, "PlayResult");
    // Result 0 changes nothing. Only result 1 counts as a clear, but other results still go on to
    // the time below.
    if (!level || outcome == 0) return;
    if (outcome == 1) ++level->ClearCount;
    // Truncates, so 42.37 seconds become 423 tenths. Without a saved time, 60 seconds are assumed.
    const int tenths = int(PlayerPrefs::getInstance()->getForKey(PlayCounters::kPlayTime, 60.f) * 10);  // the server's precision
    level->BestTime = std::min(level->BestTime, std::max(float(tenths) / 10, kShortestTime));
    shareProgress(*level);
}

// Copies one way only, from the level to those that name its Id as their DungeonGroupId. If levels
// 12 and 13 name 11, a sync of 11 reaches both, but a sync of 12 doesn't reach 11.
void ModeDB::shareProgress(const Boss& level)
{
    for (Boss& other : bosses_) {
        if (other.DungeonGroupId != level.Id) continue;
        other.ClearCount = level.ClearCount;
        other.BestTime = level.BestTime;
    }
}

// --- Daily dungeons

void ModeDB::syncDailyDataList(const Json& list)
{
    // Everything is closed first, so a dungeon that is missing from the list ends up closed, and
    // an empty list closes them all.
    for (Daily& level : dailies_) level.isOpen = false;
    for (const auto& record : json::items(list)) {
        for (Daily* level : getDailyDataList(getInt(record, "Code"))) level->isOpen = true;
    }
}

void ModeDB::syncUserDailyData(const Json& result)
{
    // An answer without tickets must leave the counts alone.
    if (result.HasMember("EnterTicket")) syncUserDailyTicket(result);
    const Daily* played = dailies_.find(getInt(result, "PlayTarget"));
    // The rank only rises here: after rank 5, a win at rank 3 changes nothing.
    if (!played || getInt(result, "PlayResult") == 0 || played->LastRank >= played->Rank) return;
    for (Daily& level : dailies_) level.LastRank = played->Rank;
}

int ModeDB::syncUserDailyDungeonNow(const Json& list)
{
    bool isStale = false;
    for (const auto& record : json::items(list)) {
        // A stale record is still applied; the result only tells the caller that the counts are
        // from an earlier day.
        isStale |= isOfAnEarlierDay(record);
        syncUserDailyTicket(record);
        for (Daily& level : dailies_) level.LastRank = getInt(record, "LastRank");
    }
    return isStale ? kTicketsAreStale : 0;
}

void ModeDB::syncUserDailyTicket(const Json& record)
{
    for (Daily& level : dailies_) {
        level.EnterTicket = getInt(record, "EnterTicket");
        level.ExtraCount = getInt(record, "ExtraCount");
        // Keeps the limit from falling below the tickets held. With a limit of 3 and 5 tickets it
        // becomes 5, and it stays 5 when the tickets are spent.
        level.EnterLimit = std::max(level.EnterLimit, level.EnterTicket);
    }
}

// --- Treasure dungeons: tickets and levels

void ModeDB::syncBuyTicketCost(const Json& list)
{
    // This ends the life of the rows that nextExtraCost points to, so the loop at the end has to
    // reset that pointer in every level. It stays null until the next sync of the tickets.
    extraCosts_.clear();
    int limit = 0;
    for (const auto& record : json::items(list)) {
        Cost cost;
        readRecord(record, kCostMembers, cost);
        if (cost.DungeonCode != int(PlayType::Treasure)) continue;
        // The highest numbered price sets how many extra tickets can be bought; without prices it
        // is 0.
        limit = std::max(limit, cost.ExtraCount);
        extraCosts_.add(cost);
    }
    for (Treasure& row : treasures_) {
        row.maxExtraCount = limit;
        row.nextExtraCost = nullptr;
    }
}

void ModeDB::syncUserTreasureTicket(const Json& record)
{
    // With 3 extra tickets, 1 of them free, the next price is number 1 + 3 - 1 = 3.
    const int extra = getInt(record, "ExtraCount");
    // One that an ad has paid for makes the next no dearer.
    const Cost* next = extraCosts_.findBy(&Cost::ExtraCount, 1LL + extra - getInt(record, "FreeCount"));
    for (Treasure& row : treasures_) {
        row.EnterTicket = getInt(record, "EnterTicket");
        row.ExtraCount = extra;
        // Past the last price nothing is found, and the row keeps what it had.
        if (next) row.nextExtraCost = next;
        // All rows hold the same counts, so it doesn't matter that the last one wins.
        ticketHolder_ = &row;
    }
}

void ModeDB::setTreasureLevel(Treasure& row, int level) const
{
    const TreasureUpgrade* upgrade = upgrades_.find(level);
    row.Level = level;
    // With a MaxExp of 0, getExpPercent gives 0 rather than dividing by it.
    row.MaxExp = upgrade ? upgrade->MaxExp : 0;
}

void ModeDB::syncUserTreasureLevel(const Json& record)
{
    // Level and experience belong to the dungeon, so all its difficulties get them.
    for (Treasure* row : getTreasureDataList(getInt(record, "DungeonCode"))) {
        setTreasureLevel(*row, getInt(record, "Level"));
        row->Exp = getInt(record, "Exp");
    }
}

void ModeDB::syncTreasureLevel(const Json& record)
{
    if (Treasure* row = treasures_.find(getInt(record, "Id"))) readRecord(record, kTreasureMembers, *row);
}

void ModeDB::syncUserTreasureData(const Json& result)
{
    if (result.HasMember("EnterTicket")) syncUserTreasureTicket(result);
    // Here PlayTarget is a dungeon's id, not a level's as in syncUserBossData.
    for (Treasure* row : getTreasureDataList(getInt(result, "PlayTarget"))) {
        if (row->ClearCount == 0) row->ClearCount = getInt(result, "ClearCount");
    }
}

// --- Treasure dungeons: the deal and the pick

int ModeDB::syncUserTreasureList(const Json& list)
{
    bool isStale = false;
    for (const auto& record : json::items(list)) {
        isStale |= isOfAnEarlierDay(record);
        syncUserTreasureTicket(record);
        // The deal has to come before the pick: it selects the first card, which pickTreasure then
        // replaces with the picked one.
        syncSelectGroupTreasureData(record);
        const bool isDealt = getTreasureGroupData(getInt(record, "GroupSelected"));
        // Cards without a valid pick mean that the player still has to choose, so a level left
        // from an earlier pick is dropped.
        if (isDealt && !pickTreasure(getInt(record, "Selected"))) choices().setSelectedTreasure(nullptr);
    }
    return isStale ? kTicketsAreStale : 0;
}

void ModeDB::syncSelectGroupTreasureData(const Json& record)
{
    const TreasureGroup* group = getTreasureGroupData(getInt(record, "GroupSelected"));
    // An unknown group counts as no deal, and the old cards are forgotten.
    group ? dealGroup(*group) : resetTreasureData();
}

void ModeDB::syncSelectTreasureData(const Json& record) { pickTreasure(getInt(record, "Selected")); }

void ModeDB::dealGroup(const TreasureGroup& group)
{
    const int order[] = {group.Dungeon1, group.Dungeon2, group.Dungeon3, group.Dungeon4};
    for (Treasure& row : treasures_) {
        // Slots count from 1. If the order is 7, 4, 6, 5, the levels of dungeon 6 get slot 3;
        // those of a dungeon that wasn't dealt get 0.
        const int* place = std::ranges::find(order, row.DungeonId);
        row.groupSlot = place == std::end(order) ? 0 : int(place - order) + 1;
    }
    choices().setSelectedTreasureDungeon(treasures_.findBy(&Treasure::DungeonId, group.Dungeon1));
}

/// The stage requests the pick before each of its runs, even while the player is about to enter, so the chosen difficulty is kept.
bool ModeDB::pickTreasure(int dungeonId)
{
    // Set before the id is checked, so an id without a dungeon still replaces the old mark in all
    // rows, although the method then returns false and leaves the choices alone.
    for (Treasure& row : treasures_) row.Selected = dungeonId;
    const Treasure* first = treasures_.findBy(&Treasure::DungeonId, dungeonId);
    if (!first) return false;
    choices().setSelectedTreasureDungeon(first);
    const Treasure* chosen = choices().getSelectedTreasure();
    // Replaces the chosen level only if it is of another dungeon. The replacement is the first row
    // found, as the rows aren't sorted by difficulty.
    if (!chosen || chosen->DungeonId != dungeonId) choices().setSelectedTreasure(first);
    return true;
}

}  // namespace DB
