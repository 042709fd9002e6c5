#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

#include <vector>

namespace DB::Struct::Rank {
struct EventData {
    int Id = 0;
};
struct UserRewardStateData {
    int IsReceive = 0;
};
struct UserData {
    int UserRank = 0;                            ///< 0 until there is a reward for it
    UserRewardStateData* RewardState = nullptr;  ///< every record has one
};
}  // namespace DB::Struct::Rank

/// The rank events, and the player's place in them.
class RankController : public Singleton<RankController> {
public:
    using Standings = std::vector<DB::Struct::Rank::UserData*>;

    void callbackRankingInitialize(engine::Callback<void(const Standings&)> done)  ///< asks the server for the player's
    {
        PENDING("the ranking table");
        done({});
    }
    std::vector<DB::Struct::Rank::EventData*> getRankEventList() const  ///< by their ids
    {
        PENDING("the ranking table");
        return {};
    }
};
