#pragma once

#include "engine/core/Json.h"
#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// Packs that unlock one another.
class ChainPackController : public Singleton<ChainPackController> {
public:
    void setCfg(const engine::json::Value& /*list*/) { PENDING("the chain packs"); }
};
