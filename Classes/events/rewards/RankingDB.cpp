#include "events/rewards/RankingDB.h"

#include "app/Texts.h"
#include "events/rewards/ServerRows.h"
#include "net/V2SM.h"

namespace DB {

using namespace engine;
using namespace Struct::Rank;
using GameServer::V2Type;

namespace {

// Result codes.
constexpr int kNoMorePages = 1;
constexpr int kNothingToClaim = 8;

constexpr Column<EventData> kEventColumns[] = {
    {"Id", &EventData::Id},
    {"GoalType", &EventData::GoalType},
    {"Repeatable", &EventData::Repeatable},
    {"ResetType", &EventData::ResetType},
    {"ContentsGroup", &EventData::ContentsGroup},
    {"JoinType", &EventData::JoinType},
    {"JoinUserType", &EventData::JoinUserType},
    {"JoinUserLimit", &EventData::JoinUserLimit},
    {"JoinUserGroupLimit", &EventData::JoinUserGroupLimit},
    {"RepeatCount", &EventData::RepeatCount},
    {"GroupCount", &EventData::GroupCount},
    {"RefreshTime", &EventData::RefreshTime},
    {"RankTitle", &EventData::RankTitle},
    {"RepeatTime", &EventData::RepeatTime},
    {"RankUpdate", &EventData::RankUpdate},
    {"RankBegin", &EventData::RankBegin},
    {"RankEnd", &EventData::RankEnd},
};

constexpr Column<EventGroupData> kGroupColumns[] = {
    {"Id", &EventGroupData::Id},
    {"RankEventId", &EventGroupData::RankEventId},
    {"GroupNo", &EventGroupData::GroupNo},
    {"UserCount", &EventGroupData::UserCount},
    {"RankState", &EventGroupData::RankState},
    {"RankingDate", &EventGroupData::RankingDate},
};

constexpr Column<RewardInfoData> kTierColumns[] = {
    {"Id", &RewardInfoData::Id},
    {"RankEventId", &RewardInfoData::RankEventId},
    {"RankRate", &RewardInfoData::RankRate},
    {"PackageGroupId", &RewardInfoData::PackageGroupId},
    {"DetailsText", &RewardInfoData::DetailsText},
};

constexpr Column<RecordData> kRecordColumns[] = {
    {"Id", &RecordData::Id},
    {"RankEventId", &RecordData::RankEventId},
    {"RepeatNo", &RecordData::RepeatNo},
    {"GoalType", &RecordData::GoalType},
    {"GroupNo", &RecordData::GroupNo},
    {"UserId", &RecordData::UserId},
    {"Quantity", &RecordData::Quantity},
    {"Ranks", &RecordData::Ranks},
    {"Nickname", &RecordData::Nickname},
};

constexpr Column<UserData> kStandingColumns[] = {
    {"Id", &UserData::Id},
    {"UserId", &UserData::UserId},
    {"RankEventId", &UserData::RankEventId},
    {"GroupNo", &UserData::GroupNo},
    {"RepeatNo", &UserData::RepeatNo},
    {"GoalType", &UserData::GoalType},
    {"Quantity", &UserData::Quantity},
    {"UserRank", &UserData::UserRank},
};

constexpr Column<UserRewardStateData> kRewardStateColumns[] = {
    {"Id", &UserRewardStateData::Id},
    {"UserId", &UserRewardStateData::UserId},
    {"RankEventId", &UserRewardStateData::RankEventId},
    {"RepeatNo", &UserRewardStateData::RepeatNo},
    {"RewardId", &UserRewardStateData::RewardId},
    {"IsReceive", &UserRewardStateData::IsReceive},
};

template <class Row>
std::vector<Row> readList(const json::Value& list, Columns<Row> columns)
{
    std::vector<Row> rows;
    for (const auto& record : json::items(list)) readRecord<Row>(record, columns, rows.emplace_back());
    return rows;
}

template <class Row>
std::vector<Row*> pointersTo(std::vector<Row>& rows)
{
    std::vector<Row*> pointers;
    for (Row& row : rows) pointers.push_back(&row);
    return pointers;
}

}  // namespace

RankingDB::RankingDB()
{
    add<Op::GetData>("GetUserRankEventData", &RankingDB::getUserRankEventData, "RankEventId");
    add<Op::GetList>("GetRankEventList", &RankingDB::getRankEventList);
    add<Op::CallbackList>("GetUserRankEventList", &RankingDB::callbackUserRankEventList);
    add<Op::CallbackList>("GetRewardInfoList", &RankingDB::callbackRewardInfoList, "RankEventId");
    add<Op::CallbackList>("GetRecordList", &RankingDB::callbackRecordList, "RankEventId", "GroupNo", "PageNo");
    add<Op::CallbackData>("JoinRankEvent", &RankingDB::callbackJoinRankEvent, "RankEventId");
    add<Op::CallbackData>("DoUserRankReward", &RankingDB::callbackDoUserRankReward, "RankEventId");
    addSyncEach("SyncRankEventList", &RankingDB::syncEvent);
    addSyncEach("SyncRankEventGroupList", &RankingDB::syncGroup);
    add<Op::Sync>("SyncRankEventSelectReward", &RankingDB::syncTiers);
    add<Op::Sync>("SyncRankRecordUserList", &RankingDB::syncPage);
    addSyncEach("SyncUserRankEventList", &RankingDB::syncStanding);
    add<Op::Sync>("SyncUserJoinRankEvent", &RankingDB::syncStanding);
    addSyncEach("SyncUserRewardList", &RankingDB::syncRewardState);
    add<Op::Sync>("SyncDoUserRankReward", &RankingDB::syncRewardState);
    add<Op::CallbackList>("PopupRankingOpen", &RankingDB::callbackPopupOpen);
}

void RankingDB::clear()
{
    standings_.clear();
    rewardStates_.clear();
    events_.clear();
    groups_.clear();
    tiers_.clear();
    page_.clear();
}

// --- Requests

void RankingDB::callbackUserRankEventList(Listed<Standing> done)
{
    V2SM::getInstance()->send(V2Type::GetUserRankEvent,
                              [this, done](int code) { done(code == 0 ? getStandings() : std::vector<Standing*>()); });
}

void RankingDB::callbackPopupOpen(Listed<Standing> done)
{
    callbackUserRankEventList([this, done](const auto& standings) {
        if (standings.empty()) return done(standings);
        V2SM::getInstance()->send(V2Type::GetUserRankRewards, [this, done](int) { done(getStandings()); });
    });
}

void RankingDB::callbackRewardInfoList(int eventId, Listed<RewardInfoData> done)
{
    V2SM::getInstance()->send(V2Type::GetRankReward, {{"RankEventId", eventId}}, [this, done](int code) {
        if (code != 0) return done({});
        done(sortedBy(pointersTo(tiers_), &RewardInfoData::RankRate));
    });
}

void RankingDB::callbackRecordList(int eventId, int groupNo, int pageNo, Listed<RecordData> done)
{
    const ValueMap page{{"RankEventId", eventId}, {"GroupNo", groupNo}, {"PageNo", pageNo}};
    V2SM::getInstance()->send(V2Type::GetRankRecordUserList, page, [this, done](int code) {
        if (code == kNoMorePages) {
            V2SM::getInstance()->replaceNotification(code, "");  // nothing to report to the player
            return done({});
        }
        if (code != 0) return;  // no callback, because an empty page would end the list
        auto rows = sortedBy(pointersTo(page_), &RecordData::Ranks);
        std::erase_if(rows, [](const RecordData* row) { return row->Ranks == 0; });
        done(rows);
    });
}

void RankingDB::callbackJoinRankEvent(int eventId, Done done)
{
    V2SM::getInstance()->send(V2Type::JoinUserRankEvent, {{"RankEventId", eventId}}, [=, this](int code) {
        if (code != 0) return done(nullptr);
        V2SM::getInstance()->send(V2Type::GetUserRankRewards, [=, this](int) { done(getUserRankEventData(eventId)); });
    });
}

void RankingDB::callbackDoUserRankReward(int eventId, Done done)
{
    V2SM::getInstance()->send(V2Type::DoUserRankReward, {{"RankEventId", eventId}}, [=, this](int code) {
        if (code == kNothingToClaim) V2SM::getInstance()->replaceNotification(code, text("ui_0081_09"));
        done(code == 0 ? getUserRankEventData(eventId) : nullptr);
    });
}

// --- Answers

void RankingDB::syncEvent(const json::Value& record)
{
    syncRow(events_, record, kEventColumns);
    link();
}

void RankingDB::syncGroup(const json::Value& record)
{
    syncRow(groups_, record, kGroupColumns);
    link();
}

void RankingDB::syncStanding(const json::Value& record)
{
    syncRow(standings_, record, kStandingColumns);
    link();
}

void RankingDB::syncRewardState(const json::Value& record)
{
    syncRow(rewardStates_, record, kRewardStateColumns);
    link();
}

void RankingDB::syncTiers(const json::Value& list) { tiers_ = readList<RewardInfoData>(list, kTierColumns); }

void RankingDB::syncPage(const json::Value& list) { page_ = readList<RecordData>(list, kRecordColumns); }

/// The records may have arrived in any order.
void RankingDB::link()
{
    for (Standing& standing : standings_) {
        rewardStates_.add({.RankEventId = standing.RankEventId});
        standing.RewardState = rewardStates_.find(standing.RankEventId);
        standing.Event = events_.find(standing.RankEventId);
        const auto groups = groups_.where(
            [&](const EventGroupData& group) { return group.RankEventId == standing.RankEventId && group.GroupNo == standing.GroupNo; });
        if (standing.Event) standing.Event->UserGroup = groups.empty() ? nullptr : groups.front();
    }
}

}  // namespace DB
