/*
 * Loads the rank events with their rewards and rankings, lets the player join an event and claims
 * the reward at its end. The plain lists are described entirely by constructor arguments, while
 * paging, joining and claiming handle their answers in their own methods. What gets stored goes to
 * the one ranking table, where the operation name tells the kinds of data apart.
 */
#include "net/Answers.h"
#include "net/V2Factory.h"
#include "net/V2TableList.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

/// Rank events: players of a group compete for the highest count of a goal.
namespace GameServer {

// Shared by all requests here that store something, so a new one has to bring an operation name of
// its own.
constexpr auto kRanking = DB::UnitData::Ranking;

// The base gets the path to ask, the table to fill and the operation that stores the list; no
// other code is needed for such a request.
struct V2GetRankEventGroupList : V2EventTableList {
    V2GetRankEventGroupList() : V2EventTableList("api/Resource/RankingInfos/{RankEventId}", kRanking, "SyncRankEventGroupList") {}
};
struct V2GetRankReward : V2TableList {
    V2GetRankReward() : V2TableList("api/Resource/RankRewards/{RankEventId}", kRanking, "SyncRankEventSelectReward") {}
};
struct V2GetUserRankEvent : V2EventTableList {
    V2GetUserRankEvent() : V2EventTableList("api/User/RankEvents/{PlayerId}", kRanking, "SyncUserRankEventList") {}
};
struct V2GetUserRankRewards : V2EventTableList {
    V2GetUserRankRewards() : V2EventTableList("api/User/RankRewards/{PlayerId}", kRanking, "SyncUserRewardList") {}
};

/// One page of a group's ranking. Code 1: there are no more.
class V2GetRankRecordUserList : public V2Claim {
public:
    V2GetRankRecordUserList() : V2Claim(Get, "api/Resource/RankEventDatas/{RankEventId}/{GroupNo}?pageNo={PageNo}") {}

protected:
    // An empty page is not handed to the table. If pages 1 and 2 have entries and page 3 has none,
    // the first two return the result of syncList and the third returns 1, which tells the caller
    // to stop asking.
    int onParseResponseList(const json::Value& list) override
    {
        return list.Empty() ? 1 : syncList(kRanking, "SyncRankRecordUserList", list);
    }
};

class V2JoinUserRankEvent : public V2HttpData {
public:
    V2JoinUserRankEvent() : V2HttpData(Post, "api/User/RankEvents/join/{PlayerId}/{RankEventId}?userKey={UserKey}") {}

protected:
    // The player's entry in the event comes in the object and is stored; the list is merely
    // checked.
    int onParseResponseObject(const json::Value& object) override { return syncObject(kRanking, "SyncUserJoinRankEvent", object); }
    int onParseResponseList(const json::Value& list) override { return checkList(list); }
};

/// Claims the reward of an event that has ended.
class V2DoUserRankReward : public V2HttpData {
public:
    V2DoUserRankReward() : V2HttpData(Post, "api/User/RankRewards/Request/{PlayerId}/{RankEventId}?userKey={UserKey}") {}

protected:
    // The object updates the ranking table, while the list is used just for the popup below.
    int onParseResponseObject(const json::Value& object) override { return syncObject(kRanking, "SyncDoUserRankReward", object); }
    int onParseResponseList(const json::Value& list) override
    {
        // The list is built entry by entry, because the number of the item is taken from
        // PackageItemId here.
        RewardList rewards;
        for (const auto& entry : json::items(list))
            rewards.add(json::getInt(entry, "ItemCategory"), json::getInt(entry, "PackageItemId"), amountText(entry, "Quantity"));
        PopupCreator::createRewardPopup(rewards, {.showCollectBuffs = true});
        return 0;
    }
};

namespace {

const RequestFamily family = {
    kind<V2GetRankEventGroupList>(V2Type::GetRankEventGroupList), kind<V2GetRankReward>(V2Type::GetRankReward),
    kind<V2GetRankRecordUserList>(V2Type::GetRankRecordUserList), kind<V2GetUserRankEvent>(V2Type::GetUserRankEvent),
    kind<V2JoinUserRankEvent>(V2Type::JoinUserRankEvent),         kind<V2GetUserRankRewards>(V2Type::GetUserRankRewards),
    kind<V2DoUserRankReward>(V2Type::DoUserRankReward),
};

}  // namespace

}  // namespace GameServer
