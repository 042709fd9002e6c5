/*
 * Holds the league's data: level, reward and info tables read from SQLite, and the records that
 * the server sends about the season, the player, the opponent, rankings and past fights. Column
 * lists pair a name with a field, so one reader serves both sources. The constructor registers
 * each handler under a text name. Sync handlers store what arrives, then the reload methods work
 * out what depends on several sources: level, tickets, next price, parties. The player's record
 * points into the tables and at the opponent, so those must outlive it, and the tables must be
 * loaded before records are synced.
 */
#include "league/core/PvPDB.h"

#include "app/LanguageManager.h"
#include "app/TimeManager.h"
#include "league/core/PvPController.h"

#include <cstdlib>

namespace DB {

using namespace engine;
using namespace Struct::PvP;

namespace {

constexpr int kFirstHeroId = 100;  // lower ids mean empty places
constexpr std::size_t kPartySize = 4;
constexpr std::int64_t kHour = 3600;

// Only the fixed half of a row. The season and entry fields of the same row are filled later from
// the server's records, matched by Id.
constexpr Column<BasicData> kInfoColumns[] = {
    {"Id", &BasicData::Id},     {"PvPType", &BasicData::PvPType},       {"BattleTime", &BasicData::BattleTime},
    {"Name", &BasicData::Name}, {"Background", &BasicData::Background}, {"BGM", &BasicData::BGM},
};

// MaxGrade has no column here, because load() works it out from the whole table.
constexpr Column<LevelData> kLevelColumns[] = {
    {"Id", &LevelData::Id},
    {"Grade", &LevelData::Grade},
    {"Level", &LevelData::Level},
    {"ReqMMR", &LevelData::ReqMMR},
    {"ResetLevel", &LevelData::ResetLevel},
    {"ResetMMR", &LevelData::ResetMMR},
    {"ItemCategory", &LevelData::ItemCategory},
    {"ItemId", &LevelData::ItemId},
    {"BattleWinQuantity", &LevelData::BattleWinQuantity},
    {"BattleLoseQuantity", &LevelData::BattleLoseQuantity},
    {"GradeName", &LevelData::GradeName},
    {"LevelName", &LevelData::LevelName},
    {"TierName", &LevelData::TierName},
    {"Icon", &LevelData::Icon},
    {"LevelUpText1", &LevelData::LevelUpText1},
    {"LevelUpText2", &LevelData::LevelUpText2},
    {"LevelUpText3", &LevelData::LevelUpText3},
    {"LevelUpIcon1", &LevelData::LevelUpIcon1},
    {"LevelUpIcon2", &LevelData::LevelUpIcon2},
    {"LevelUpIcon3", &LevelData::LevelUpIcon3},
};

constexpr Column<RewardData> kRewardColumns[] = {
    {"Id", &RewardData::Id},         {"Level", &RewardData::Level},       {"ItemCategory", &RewardData::ItemCategory},
    {"ItemId", &RewardData::ItemId}, {"Quantity", &RewardData::Quantity},
};

constexpr Column<TopRankRewardData> kTopRankColumns[] = {
    {"Id", &TopRankRewardData::Id},
    {"Level", &TopRankRewardData::Level},
    {"RankValue", &TopRankRewardData::RankValue},
    {"ItemCategory", &TopRankRewardData::ItemCategory},
    {"ItemId", &TopRankRewardData::ItemId},
    {"Quantity", &TopRankRewardData::Quantity},
};

// The server's records.

constexpr Column<BasicData> kSeasonMembers[] = {
    {"ResetType", &BasicData::ResetType}, {"UserCount", &BasicData::UserCount},   {"RepeatCount", &BasicData::RepeatCount},
    {"RankState", &BasicData::RankState}, {"RepeatDate", &BasicData::RepeatDate}, {"RankingDate", &BasicData::RankingDate},
};

// This record also calls a field ResetType, as the season's does. It goes to leagueResetType,
// since writing it to ResetType would overwrite the season's value in the same row.
constexpr Column<BasicData> kEntryMembers[] = {
    {"EnterLimit", &BasicData::EnterLimit},
    {"ResetType", &BasicData::leagueResetType},
    {"InitLevel", &BasicData::InitLevel},
    {"InitMMR", &BasicData::InitMMR},
};

// Id is left out because syncExtraCosts has already added the row under it, and maxExtraCount
// because it depends on all rows.
constexpr Column<CostData> kCostMembers[] = {
    {"PvPType", &CostData::PvPType}, {"ExtraCount", &CostData::ExtraCount}, {"ItemCategory", &CostData::ItemCategory},
    {"ItemId", &CostData::ItemId},   {"Quantity", &CostData::Quantity},
};

constexpr Column<UserData> kUserMembers[] = {
    {"UserId", &UserData::UserId},
    {"PvPBattleId", &UserData::PvPBattleId},
    {"Level", &UserData::Level},
    {"MMR", &UserData::MMR},
    {"MMRUp", &UserData::MMRUp},
    {"LastMMR", &UserData::LastMMR},
    {"RepeatNo", &UserData::RepeatNo},
    {"EnterTicket", &UserData::EnterTicket},
    {"ExtraCount", &UserData::ExtraCount},
    {"WinCount", &UserData::WinCount},
    {"LoseCount", &UserData::LoseCount},
    {"WinStreak", &UserData::WinStreak},
    {"LoseStreak", &UserData::LoseStreak},
    {"HeroLevelRecord", &UserData::HeroLevelRecord},
    {"UserRank", &UserData::UserRank},
    {"LastRank", &UserData::LastRank},
    {"Nickname", &UserData::Nickname},
    {"EnterTime", &UserData::EnterTime},
    {"TicketUpdate", &UserData::TicketUpdate},
};

// The place arrives as "Ranks" here but is kept in UserRank, by which getRankList and
// getRankLevelList sort. UserId is missing because readRank sets it as the row's key.
constexpr Column<UserData> kRankMembers[] = {
    {"PvPBattleId", &UserData::PvPBattleId}, {"Level", &UserData::Level},       {"MMR", &UserData::MMR},
    {"Ranks", &UserData::UserRank},          {"Nickname", &UserData::Nickname},
};

constexpr Column<UserPrevRankData> kPrevRankMembers[] = {
    {"Id", &UserPrevRankData::Id},
    {"UserId", &UserPrevRankData::UserId},
    {"Nickname", &UserPrevRankData::Nickname},
    {"PvPBattleId", &UserPrevRankData::PvPBattleId},
    {"RepeatNo", &UserPrevRankData::RepeatNo},
    {"Level", &UserPrevRankData::Level},
    {"Ranks", &UserPrevRankData::Ranks},
    {"MMR", &UserPrevRankData::MMR},
};

constexpr Column<PartyData> kPartyMembers[] = {
    {"Id", &PartyData::Id},
    {"PartyType", &PartyData::PartyType},
    {"HeroNo", &PartyData::HeroNo},
    {"HeroId", &PartyData::HeroId},
    {"PositionId", &PartyData::PositionId},
    {"Grade", &PartyData::Grade},
    {"HeroLevel", &PartyData::HeroLevel},
    {"SkinNo", &PartyData::SkinNo},
    {"CombatRating", &PartyData::CombatRating},
    {"Stat", &PartyData::Stat},
};

// resultMMR and enemyHeroIds are not plain copies of a member, so syncPlayLogList fills them
// itself.
constexpr Column<LogData> kLogMembers[] = {
    {"Id", &LogData::Id},
    {"UserId", &LogData::UserId},
    {"Result", &LogData::Result},
    {"OpponentName", &LogData::OpponentName},
    {"OpponentRating", &LogData::OpponentRating},
    {"PlayEnd", &LogData::PlayEnd},
};

// Keeps one entry per record, empty places included, because syncUserPartyData decides by the
// number of entries. An id of 57 becomes 0 and 100 stays, so other code can test for an empty
// place by comparing with 0 alone.
Party readParty(const json::Value& list)
{
    Party party;
    for (const auto& record : json::items(list)) {
        PartyData& entry = party.emplace_back();
        readRecord(record, kPartyMembers, entry);
        if (entry.HeroId < kFirstHeroId) entry.HeroId = 0;
    }
    return party;
}

}  // namespace

// A trailing name such as "Level" goes with each handler that takes a value besides its callback,
// and names that value. addSyncEach is used for handlers that read one record of a list, while the
// plain Sync ones take the whole value, be it a list or a single record.
PvPDB::PvPDB()
{
    add<Op::GetData>("GetBasicData", &PvPDB::getBasicData, "PvPType");
    add<Op::GetData>("GetLevelData", &PvPDB::getLevelData, "Level");
    add<Op::GetData>("GetLevelDataByMMR", &PvPDB::getLevelDataByMMR, "MMR");
    add<Op::GetData>("GetLevelDataByGrade", &PvPDB::getLevelDataByGrade, "Grade");
    add<Op::GetData>("GetPrevSeeznRankData", &PvPDB::getPrevSeeznRankData);
    add<Op::GetList>("GetRankList", &PvPDB::getRankList);
    add<Op::GetList>("GetRankLevelList", &PvPDB::getRankLevelList);
    add<Op::GetList>("GetLogList", &PvPDB::getLogList);
    add<Op::GetList>("GetLevelList", &PvPDB::getLevelList, "Grade");
    add<Op::GetList>("GetRewardList", &PvPDB::getRewardList, "Level");
    add<Op::GetList>("GetTopRankRewardList", &PvPDB::getTopRankRewardList);
    add<Op::CallbackData>("LoadUserData", &PvPDB::callbackUserData);
    add<Op::CallbackData>("LoadUserPrevSeeznRankData", &PvPDB::callbackUserPrevSeeznRankData);
    add<Op::CallbackData>("Collect", &PvPDB::callbackCollect);
    add<Op::CallbackData>("Buy", &PvPDB::callbackBuyTicket);
    add<Op::CallbackData>("Join", &PvPDB::callbackJoin);
    add<Op::CallbackData>("Match", &PvPDB::callbackMatch);
    add<Op::CallbackData>("SaveParty", &PvPDB::callbackSaveParty, "PartyType");
    add<Op::SetData>("ClearOppData", &PvPDB::clearOppData);
    add<Op::SetData>("ClearRankList", &PvPDB::clearRankData);
    add<Op::SetData>("ClearLogList", &PvPDB::clearLogData);
    addSyncEach("SyncBattleInfos", &PvPDB::syncBattleInfo);
    addSyncEach("SyncBattleLeagues", &PvPDB::syncBattleLeague);
    add<Op::Sync>("SyncExtraCosts", &PvPDB::syncExtraCosts);
    addSyncEach("SyncRankList", &PvPDB::syncRank);
    addSyncEach("SyncRankLevelList", &PvPDB::syncLevelRank);
    add<Op::Sync>("SyncUserData", &PvPDB::syncUserData);
    add<Op::Sync>("SyncRewardData", &PvPDB::syncRewardData);
    add<Op::Sync>("SyncPlayLogList", &PvPDB::syncPlayLogList);
    add<Op::Sync>("SyncOppData", &PvPDB::syncOppData);
    add<Op::Sync>("SyncOppPartyData", &PvPDB::syncOppPartyData);
    add<Op::Sync>("SyncUserPartyData", &PvPDB::syncUserPartyData);
    add<Op::Sync>("SyncPrevSeeznRank", &PvPDB::syncPrevSeeznRankData);
}

void PvPDB::load(const TSqliteConnection& connection)
{
    levels_.load(connection, "SELECT * FROM tb_pvp_battle_league_level", kLevelColumns);
    rewards_.load(connection, "SELECT * FROM tb_pvp_battle_league_reward", kRewardColumns);
    topRankRewards_.load(connection, "SELECT * FROM tb_pvp_battle_league_toprank_reward", kTopRankColumns);
    infos_.load(connection, "SELECT * FROM tb_pvp_battle_info", kInfoColumns);

    // Two passes are needed, as the highest grade is known only after the last row. Grades 1, 3
    // and 2 give every row a MaxGrade of 3.
    int topGrade = 0;
    for (const LevelData& level : levels_) topGrade = std::max(topGrade, level.Grade);
    for (LevelData& level : levels_) level.MaxGrade = topGrade;
}

// The player's record goes first, since it points into infos_, levels_, costs_ and opponent_, and
// the ranking rows go before levels_ for the same reason. knownSeason_ needs no reset:
// syncUserData sets it again whenever it creates the record.
void PvPDB::clear()
{
    user_.reset();
    prevRank_.reset();
    opponent_.reset();
    userParties_.clear();
    oppParties_.clear();
    clearRankData();
    clearLogData();
    costs_.clear();
    infos_.clear();
    levels_.clear();
    rewards_.clear();
    topRankRewards_.clear();
}

// ---- Reading

LevelData* PvPDB::getLevelDataByMMR(int mmr)
{
    // Keeps the steps whose requirement is met and takes the last in ascending order. With
    // requirements of 0, 1000 and 1200, a rating of 1100 gives the step of 1000. A rating below
    // every requirement gives null.
    const auto reached = sortedBy(levels_.where([&](const LevelData& row) { return row.ReqMMR <= mmr; }), &LevelData::ReqMMR);
    return reached.empty() ? nullptr : reached.back();
}

LevelData* PvPDB::getLevelDataByGrade(int grade)
{
    // The list runs from the highest level down, so its last row is the grade's lowest. Grade 0
    // would select the whole table there, so it is answered with null here.
    const auto levels = getLevelList(grade);
    return levels.empty() || grade == 0 ? nullptr : levels.back();
}

std::vector<LevelData*> PvPDB::getLevelList(int grade)
{
    // The descending order is relied on by getLevelDataByGrade, which takes the last row.
    return sortedBy(levels_.where([&](const LevelData& row) { return grade == 0 || row.Grade == grade; }), &LevelData::Level,
                    std::greater());
}

std::vector<RewardData*> PvPDB::getRewardList(int level)
{
    // A level without rewards gives an empty list, while 0 lets every row through.
    return sortedBy(rewards_.where([&](const RewardData& row) { return level == 0 || row.Level == level; }), &RewardData::Id,
                    std::greater());
}

std::vector<TopRankRewardData*> PvPDB::getTopRankRewardList() { return sortedBy(topRankRewards_.all(), &TopRankRewardData::RankValue); }
std::vector<LogData*> PvPDB::getLogList() { return sortedBy(logs_.all(), &LogData::Id, std::greater()); }

void PvPDB::clearOppData()
{
    // The record's pointer must be cleared along with the opponent, or it would keep pointing at a
    // destroyed object. oppParties_ stays, but reloadPartyData copies it only while there is an
    // opponent.
    opponent_.reset();
    if (user_) user_->oppData = nullptr;
}

// readRank never removes rows, so players who have dropped out of a ranking stay listed until this
// runs. Both rankings are emptied together.
void PvPDB::clearRankData()
{
    ranks_.clear();
    levelRanks_.clear();
}

// ---- The season and the player

void PvPDB::syncBattleInfo(const Json& record)
{
    // Completes a row that load() has read. A record with an unknown Id is ignored, so no row can
    // exist with season data alone.
    if (BasicData* info = infos_.find(json::getInt(record, "Id"))) readRecord(record, kSeasonMembers, *info);
}

void PvPDB::syncBattleLeague(const Json& record)
{
    if (BasicData* info = infos_.find(json::getInt(record, "Id"))) readRecord(record, kEntryMembers, *info);
}

// Adds each row under its id and then fills it in place. The highest ExtraCount is copied to every
// row, so any single price can tell whether more entries are sold: with prices for entries 1, 2
// and 3, a player who has bought 2 may buy again and one who has bought 3 may not.
void PvPDB::syncExtraCosts(const Json& list)
{
    for (const auto& record : json::items(list)) {
        const int id = json::getInt(record, "Id");
        costs_.add({.Id = id});
        readRecord(record, kCostMembers, *costs_.find(id));
    }
    int most = 0;
    for (const CostData& cost : costs_) most = std::max(most, cost.ExtraCount);
    for (CostData& cost : costs_) cost.maxExtraCount = most;
    // Comes last, so that the player's next price is looked up in the finished table.
    reloadCostData();
}

void PvPDB::syncUserData(const Json& record)
{
    // Anything but an object leaves the present record as it is.
    if (!record.IsObject()) return;
    if (!user_) {
        user_.emplace();
        // The first record sets the season to compare with, so callbackUserData sees a change only
        // when a later record brings another RepeatNo.
        knownSeason_ = json::getInt(record, "RepeatNo");
    }
    readRecord(record, kUserMembers, *user_);
    // The order from here on matters. The ticket count needs basicData for its limit, which is 0
    // without it, and the price needs the ExtraCount that the ticket count has adjusted. The
    // parties come last, to pick up any that arrived before this record.
    if (const BasicData* info = infos_.find(user_->PvPBattleId)) user_->basicData = info;
    reloadLevelData(*user_);
    reloadTicketCount();
    reloadCostData();
    reloadPartyData();
}

void PvPDB::reloadLevelData(UserData& user)
{
    // A level missing from the table leaves the earlier pointer in place. Ranking rows use this
    // too.
    if (const LevelData* level = getLevelData(user.Level)) user.levelData = level;
}

/// Adds one for every full hour since the server's last count.
void PvPDB::reloadTicketCount()
{
    const auto* clock = TimeManager::getInstance();
    user_->ticketCheckTime = clock->getTimeStamp();
    // Each time is divided before the subtraction, so this counts the hour marks passed and not
    // the time elapsed: from 7199 to 7201 seconds is 1, from 7201 to 10799 is 0.
    const std::int64_t hours = user_->ticketCheckTime / kHour - clock->getTimeStamp(user_->TicketUpdate) / kHour;
    // A negative ticket count is treated as 0. With a limit of 5, 3 tickets and 4 hours, the room
    // is 2 and so is the refill. With 7 tickets the room is −2, the refill is 0 and the player
    // keeps all 7.
    const std::int64_t room = std::int64_t(user_->getEnterLimit()) - std::max(user_->EnterTicket, 0);
    const int refill = int(std::max<std::int64_t>(0, std::min(hours, room)));
    // TicketUpdate isn't moved forward, so a second call on the same record could add the same
    // hours again. Call this once for each record read.
    user_->EnterTicket += refill;
    // The refill is also taken off the extra entries: 1 less a refill of 2 leaves −1, which
    // getBoughtEntries reads as 0. A count that was already negative becomes 0.
    user_->ExtraCount = user_->ExtraCount >= 0 ? user_->ExtraCount - refill : 0;
}

void PvPDB::reloadCostData()
{
    if (!user_) return;
    // With 2 entries bought, this looks for the price of the third. After the last one no row
    // matches and the old pointer stays, but isEntryForSale then refuses because the bought count
    // has reached maxExtraCount. The sum is made in 64 bits so that it can't overflow.
    if (const CostData* cost = costs_.findBy(&CostData::ExtraCount, user_->getBoughtEntries() + 1LL)) user_->costData = cost;
}

void PvPDB::syncRewardData(const Json& record)
{
    // The reward state isn't kept here but handed straight to the controller.
    PvPController::getInstance()->setRewardState({json::getInt(record, "PvPBattleId"), json::getInt(record, "RepeatNo"),
                                                  json::getInt(record, "RewardId"), json::getInt(record, "IsReceive")});
}

void PvPDB::syncPrevSeeznRankData(const Json& record)
{
    // emplace() starts from an empty record, so nothing of an earlier season remains. If no object
    // arrives, the earlier result is kept.
    if (record.IsObject()) readRecord(record, kPrevRankMembers, prevRank_.emplace());
}

// ---- Parties and the opponent

/// Eight entries replace both parties, fewer only the first entry's party.
void PvPDB::syncUserPartyData(const Json& list)
{
    const Party told = readParty(list);
    if (told.empty()) return;
    // 0 stands for both parties. Eight entries clear everything, while four whose first has
    // PartyType 2 replace only the defense party. An empty list has already returned, so it never
    // wipes a party.
    const int replaced = told.size() == 2 * kPartySize ? 0 : told.front().PartyType;
    std::erase_if(userParties_, [&](const PartyData& entry) { return replaced == 0 || entry.PartyType == replaced; });
    userParties_.insert(userParties_.end(), told.begin(), told.end());
    reloadPartyData();
}

void PvPDB::syncOppData(const Json& record)
{
    // The new opponent starts without parties or rating, which reloadPartyData adds. A missing
    // nickname becomes "None".
    opponent_ = OppData{json::getInt(record, "Level"), json::getInt(record, "UserRank"), json::getText(record, "Nickname", "None")};
    if (user_) user_->oppData = &*opponent_;
}

void PvPDB::syncOppPartyData(const Json& list)
{
    oppParties_ = readParty(list);
    reloadPartyData();
}

void PvPDB::reloadPartyData()
{
    if (!user_) return;
    // The parties must be copied before the rating is worked out, because getPartyList is given
    // this same record to pick the attack party from.
    user_->parties = userParties_;
    user_->partyCombatRating = PvPController::getPartyBattlePower(PvPController::getPartyList(true, PartyType::Attack, &*user_));
    if (!opponent_) return;
    // Links an opponent that arrived before the player's record existed, when syncOppData had
    // nothing to point from.
    user_->oppData = &*opponent_;
    opponent_->parties = oppParties_;
    opponent_->partyCombatRating = PvPController::getPartyBattlePower(oppParties_);
}

// ---- Rankings and the log

void PvPDB::readRank(Ranking& ranking, const Json& record)
{
    // The row is added under its key first and then filled in place. The level lookup follows
    // readRecord because it needs the Level just read. basicData stays null, so getEnterLimit
    // gives 0 for a ranking row.
    const int id = json::getInt(record, "UserId");
    ranking.add({.UserId = id});
    UserData& row = *ranking.find(id);
    readRecord(record, kRankMembers, row);
    reloadLevelData(row);
    row.parties = readParty(json::member(record, "UserPvPBattleLeagueParties"));
}

void PvPDB::syncPlayLogList(const Json& list)
{
    // The list replaces the log as a whole, so fights missing from it disappear.
    clearLogData();
    for (const auto& record : json::items(list)) {
        LogData fight;
        readRecord(record, kLogMembers, fight);
        // The rating change comes from UserMMR after a win and from OpponentMMR after any other
        // result.
        fight.resultMMR = json::getInt(record, fight.Result == 1 ? "UserMMR" : "OpponentMMR");
        fight.enemyHeroIds = getBattleHeroes(json::getText(record, "HeroData"))[1];
        // Pads with zeros up to four places, so a view can index them without a check. Three ids
        // gain one 0, and a longer list isn't cut.
        fight.enemyHeroIds.resize(std::max(fight.enemyHeroIds.size(), kPartySize));
        logs_.add(std::move(fight));
    }
}

std::map<int, std::vector<int>> PvPDB::getBattleHeroes(std::string text)
{
    // Quotes are dropped first, so that names compare exactly. "AllyHeroId=101,EnemyHeroId=205"
    // gives 101 for side 0 and 205 for side 1. Both sides exist from the start, so a caller finds
    // an empty list and not a missing key.
    std::erase(text, '"');
    std::map<int, std::vector<int>> sides = {{0, {}}, {1, {}}};
    for (const std::string& item : LanguageManager::splitString(text, ",")) {
        const auto pair = LanguageManager::splitString(item, "=");
        if (pair.size() < 2 || (pair[0] != "AllyHeroId" && pair[0] != "EnemyHeroId")) continue;
        char* end = nullptr;
        const long long id = std::strtoll(pair[1].c_str(), &end, 10);
        // A value that doesn't begin with a number is skipped, as is one that doesn't fit an int.
        // The comparison serves as the key: false is 0, the player's side, and true is 1.
        if (end != pair[1].c_str() && std::in_range<int>(id)) sides[pair[0] == "EnemyHeroId"].push_back(int(id));
    }
    return sides;
}

}  // namespace DB
