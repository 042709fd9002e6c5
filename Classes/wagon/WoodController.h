#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// Wood earned while the stage runs.
class WoodController : public Singleton<WoodController> {
public:
    void collectWood() { PENDING("wood"); }  ///< once a second, from the stage scene
    void stop() { PENDING("wood"); }
};
