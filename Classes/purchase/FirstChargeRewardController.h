#pragma once

#include "engine/core/Json.h"
#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// Rewards of the first purchase and of the login packs.
class FirstChargeRewardController : public Singleton<FirstChargeRewardController> {
public:
    void setFirstChargeRewardCfg(const engine::json::Value& /*list*/) { PENDING("the first-charge rewards"); }
};
