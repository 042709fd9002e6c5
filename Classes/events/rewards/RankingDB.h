#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "events/rewards/RankData.h"

namespace DB {

/// Rank events, their groups and the player's standings, which are kept until a restart; and the last received tiers and ranking page,
/// which are kept until the next ones. A request that fails calls back with an empty list or with null.
/// A failed request for a page of a ranking doesn't call back, because an empty page ends the list.
class RankingDB : public UnitData {
public:
    static constexpr Type kType = Ranking;

    using Standing = Struct::Rank::UserData;
    template <class Row>
    using Listed = engine::Callback<void(const std::vector<Row*>&)>;
    using Done = engine::Callback<void(Standing*)>;

    RankingDB();
    void clear() override;

    std::vector<Struct::Rank::EventData*> getRankEventList() { return events_.all(); }
    Standing* getUserRankEventData(int eventId) const { return standings_.find(eventId); }
    std::vector<Standing*> getStandings() { return sortedBy(standings_.all(), &Standing::Id); }

    void callbackUserRankEventList(Listed<Standing> done);
    void callbackPopupOpen(Listed<Standing> done);  ///< including their reward states
    void callbackRewardInfoList(int eventId, Listed<Struct::Rank::RewardInfoData> done);
    void callbackRecordList(int eventId, int groupNo, int pageNo, Listed<Struct::Rank::RecordData> done);
    void callbackJoinRankEvent(int eventId, Done done);
    void callbackDoUserRankReward(int eventId, Done done);

private:
    void syncEvent(const engine::json::Value& record);
    void syncGroup(const engine::json::Value& record);
    void syncStanding(const engine::json::Value& record);
    void syncRewardState(const engine::json::Value& record);
    void syncTiers(const engine::json::Value& list);
    void syncPage(const engine::json::Value& list);
    void link();

    Rows<Struct::Rank::EventData> events_;
    Rows<Struct::Rank::EventGroupData> groups_;
    Rows<Standing, &Standing::RankEventId> standings_;
    Rows<Struct::Rank::UserRewardStateData, &Struct::Rank::UserRewardStateData::RankEventId> rewardStates_;
    std::vector<Struct::Rank::RewardInfoData> tiers_;
    std::vector<Struct::Rank::RecordData> page_;
};

}  // namespace DB
