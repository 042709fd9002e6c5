#pragma once

#include "engine/core/Pending.h"
#include "foundation/UIComponentBase.h"

/// The time limit of a league fight.
class PvPBattleTime : public UIComponentBase {
public:
    void start() { PENDING("the league's fight"); }
    void stop() { PENDING("the league's fight"); }

protected:
    void createUI() override { PENDING("the league's fight"); }
};
