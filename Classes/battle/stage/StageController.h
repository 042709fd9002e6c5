#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// Which zone and stage the player is in.
class StageController : public Singleton<StageController> {
public:
    int getWave() const { PENDING("the stage"); return 0; }   ///< from 1; 100 is the zone's boss
    bool resetStageBoss() { PENDING("the stage"); return true; }   ///< no boss is fought, challenged or relayed
    void setStageAutoMode(bool on, bool send) { (void)on, (void)send; PENDING("the stage"); }
};
