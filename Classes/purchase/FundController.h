#pragma once

#include "engine/core/Json.h"
#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// The growth fund and its tasks.
class FundController : public Singleton<FundController> {
public:
    void handle10136(const engine::json::Value& /*list*/) { PENDING("the growth fund"); }
};
