#pragma once

#include "engine/core/Json.h"
#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// Brings the game's downloaded content up to date.
class CDNController : public Singleton<CDNController> {
public:
    void handle10013(const engine::json::Value& data) { (void)data; PENDING("the content download"); }
};
