#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

namespace Battle {
enum class ResultType : int { Lose = 0, Win = 1, Exit = 2 };
}

/// Hands the outcome of a fight to whatever runs it.
class BattleController : public Singleton<BattleController> {
public:
    bool onResult(Battle::ResultType, float /*delay*/, bool /*hold*/)  ///< false when nobody was there to be told
    {
        PENDING("the battles that listen");
        return false;
    }
};
