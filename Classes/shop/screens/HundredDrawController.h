#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// The free hero draws that reached zones pay.
class HundredDrawController : public Singleton<HundredDrawController> {
public:
    bool isClaimedAll() const
    {
        PENDING("the hundred draws");
        return true;
    }
    bool checkNotice() const  ///< whether a draw waits
    {
        PENDING("the hundred draws");
        return false;
    }
};
