#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"
#include "party/FormationData.h"

#include <map>

/// The player's standing and parties in the battle league.
class PvPController : public Singleton<PvPController> {
public:
    std::map<int, int> getFormationList(FormationType, int /*party*/) const  ///< hero ids by place; party 1 attacks, 2 defends
    {
        PENDING("the league's parties");
        return {};
    }
};
