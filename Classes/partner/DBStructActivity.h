#pragma once

#include "engine/core/Json.h"
#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// The partner's activities: their schedule and the player's progress.
class DBStructActivity : public Singleton<DBStructActivity> {
public:
    void handle10200(const engine::json::Value& /*list*/) { PENDING("the partner's activities"); }
    void handle10201(const engine::json::Value& /*list*/) { PENDING("the partner's activities"); }
    void handle10202(const engine::json::Value& /*list*/) { PENDING("the partner's activities"); }
    void handle10203(const engine::json::Value& /*list*/) { PENDING("the partner's activities"); }
    void handle10204(const engine::json::Value& /*list*/) { PENDING("the partner's activities"); }
    void handle10205(const engine::json::Value& /*list*/) { PENDING("the partner's activities"); }
    void handle10206(const engine::json::Value& /*list*/) { PENDING("the partner's activities"); }
    void handle11031(const engine::json::Value& /*list*/) { PENDING("the partner's activities"); }
    void handle11041(const engine::json::Value& /*list*/, bool /*keepOthers*/) { PENDING("the partner's activities"); }
    void handle11061(const engine::json::Value& /*list*/) { PENDING("the partner's activities"); }
    void handle11071(const engine::json::Value& /*list*/) { PENDING("the partner's activities"); }
    void handle11091(const engine::json::Value& /*list*/) { PENDING("the partner's activities"); }
    void handle11092(const engine::json::Value& /*list*/) { PENDING("the partner's activities"); }
    void handle11093(const engine::json::Value& /*list*/) { PENDING("the partner's activities"); }
};
