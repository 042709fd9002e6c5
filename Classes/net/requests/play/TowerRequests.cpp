/*
 * Covers what the player does in the tower outside a fight: checking the state, buying an entry,
 * asking for rewards and paging through rankings. The list requests share a base that passes the
 * answer to FindData under an operation name, so they differ only in method, address and that
 * name. The ticket purchase syncs an object in the same way. The reward requests write nothing to
 * the tower's table and pass their list to leaveToSender.
 */
#include "data/FindData.h"
#include "net/Answers.h"
#include "net/V2Factory.h"

using namespace engine;

/// The tower between its fights: tickets, rewards and rankings.
namespace GameServer {

namespace {

/// Its list goes to the tower's table, unless it is empty.
class TowerList : public V2HttpData {
protected:
    TowerList(Method method, std::string_view path, std::string_view operation) : V2HttpData(method, path), operation_(operation) {}

    int onParseResponseList(const json::Value& list) override
    {
        // An empty list ends with 0 and never reaches syncData, so the operation can't act on it
        // and the rows that are already held stay.
        return json::items(list).empty() ? 0 : FindData::syncData(DB::UnitData::Tower, operation_, list);
    }

private:
    // Kept as a view, so the name must outlive the request; a string literal does.
    std::string_view operation_;
};

class FloorReward : public V2HttpData {
protected:
    explicit FloorReward(std::string_view path) : V2HttpData(Post, path) {}

    // Both reward requests end here: the list isn't synced, so whoever sends one has to deal with
    // the rewards.
    int onParseResponseList(const json::Value& list) override { return leaveToSender(list); }
};

}  // namespace

struct V2BuyTowerExtraCount : V2HttpData {
    V2BuyTowerExtraCount() : V2HttpData(Post, "api/Play/User/Extra/{PlayerId}/{PlayType}?userKey={UserKey}&playTarget={DungeonCode}") {}

    int onParseResponseObject(const json::Value& object) override
    {
        // The tickets are taken from the answer and not counted up on the device. The result of
        // syncData becomes the result of the request.
        return FindData::syncData(DB::UnitData::Tower, "SyncEnterTicketData", object);
    }
};

// Posts to the same address as V2SyncTower, but its list goes into the tower's table and not to
// SyncResController.
struct V2UserTowerCheck : TowerList {
    V2UserTowerCheck() : TowerList(Post, "api/User/Dungeontowers/Check/{PlayerId}?userKey={UserKey}", "SyncUserTowerList") {}
};

struct V2DoUserTowerReward : FloorReward {
    V2DoUserTowerReward() : FloorReward("api/User/Dungeontowers/reward/request/{PlayerId}/{DungeonId}/{Rank}?userKey={UserKey}") {}
};

struct V2DoUserTowerVIPReward : FloorReward {
    V2DoUserTowerVIPReward() : FloorReward("api/User/Dungeontowers/reward/vip/{PlayerId}/{DungeonId}/{Rank}?userKey={UserKey}") {}
};

/// Nothing sends it yet.
struct V2GetUserTowerRank : TowerList {
    V2GetUserTowerRank() : TowerList(Get, "api/User/DungeonTowers/{PlayerId}", "SyncTowerUserRank") {}
};

// Fetches one page per request, so a longer ranking takes a request for each PageNo.
struct V2GetTowerRankRecordUserList : TowerList {
    V2GetTowerRankRecordUserList()
        : TowerList(Get, "api/Resource/DungeonTowerRanks/{DungeonId}?pageNo={PageNo}", "SyncUserTowerRankingList")
    {
    }
};

struct V2GetTowerPrevRankRecordUserList : TowerList {
    V2GetTowerPrevRankRecordUserList()
        : TowerList(Get, "api/Resource/DungeonTowerRanks/Last/{DungeonId}?pageNo={PageNo}", "DB::Query::Tower::SyncPrevUserRankingList")
    {
    }
};

namespace {

const RequestFamily family = {
    kind<V2BuyTowerExtraCount>(V2Type::BuyTowerExtraCount),
    kind<V2UserTowerCheck>(V2Type::UserTowerCheck),
    kind<V2DoUserTowerReward>(V2Type::DoUserTowerReward),
    kind<V2DoUserTowerVIPReward>(V2Type::DoUserTowerVIPReward),
    kind<V2GetUserTowerRank>(V2Type::GetUserTowerRank),
    kind<V2GetTowerRankRecordUserList>(V2Type::GetTowerRankRecordUserList),
    kind<V2GetTowerPrevRankRecordUserList>(V2Type::GetTowerPrevRankRecordUserList),
};

}  // namespace

}  // namespace GameServer
