#pragma once

#include "engine/core/Json.h"
#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// Runs the partner's activities.
class BreltController : public Singleton<BreltController> {
public:
    void setNewPresentReward(const engine::json::Value& /*spin*/) { PENDING("the lottery wheel"); }
};
