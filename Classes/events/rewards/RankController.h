#pragma once

#include "engine/core/Callback.h"
#include "events/rewards/RankData.h"
#include "foundation/Singleton.h"

#include <vector>

/// The rank events, and the player's standing in them. The records belong to the table; tiers and rows are valid only during the callback.
class RankController : public Singleton<RankController> {
public:
    using Standing = DB::Struct::Rank::UserData;
    using Standings = std::vector<Standing*>;
    using Tiers = std::vector<DB::Struct::Rank::RewardInfoData*>;
    using Records = std::vector<DB::Struct::Rank::RecordData*>;
    using Done = engine::Callback<void(Standing*)>;  ///< null if refused

    std::vector<DB::Struct::Rank::EventData*> getRankEventList() const;  ///< sorted by id
    Standing* getUserRankEventData(int eventId) const;                   ///< null until the player has joined

    void callbackRankingInitialize(engine::Callback<void(const Standings&)> done);  ///< with reward states and the red dot
    void callbackUserRankEventList(engine::Callback<void(const Standings&)> done);
    void callbackRewardInfoList(int eventId, engine::Callback<void(const Tiers&)> done);
    void callbackRecordList(int eventId, int groupNo, engine::Callback<void(const Records&)> done);  ///< the first page
    void nextRecordList(int eventId, int groupNo, engine::Callback<void(const Records&)> done);
    void joinRankEvent(int eventId, Done done);
    void doUserRankReward(int eventId, Done done);

    int getRecordPageNo() const { return pageNo_; }
    void setRecordPageNo(int page) { pageNo_ = page; }

    void dailyReset() { pageNo_ = 0; }

private:
    int pageNo_ = 0;
};
