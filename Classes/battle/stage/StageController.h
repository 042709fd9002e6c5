#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// Which zone and stage the player is in.
class StageController : public Singleton<StageController> {
public:
    void setStageAutoMode(bool on, bool send) { (void)on, (void)send; PENDING("the stage"); }
};
