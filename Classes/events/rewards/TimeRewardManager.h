#pragma once

#include "engine/core/Json.h"
#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// Rewards for playing at certain hours.
class TimeRewardManager : public Singleton<TimeRewardManager> {
public:
    void checkTimeReward() { PENDING("the time rewards"); }  ///< with every run of the stage
    void syncTimeRewardList(const engine::json::Value& /*list*/) { PENDING("the time rewards"); }
    void syncUserTimeRewardList(const engine::json::Value& /*list*/) { PENDING("the time rewards"); }
    int syncUserTimeRewardData(const engine::json::Value& /*object*/)
    {
        PENDING("the time rewards");
        return 0;
    }
};
