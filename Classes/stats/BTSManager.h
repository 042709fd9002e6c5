#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// The stats that last for a while in battle.
class BTSManager : public Singleton<BTSManager> {
public:
    void clearAll() { PENDING("the timed battle stats"); }
};
