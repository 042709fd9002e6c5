#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// The player's bonuses on what is collected.
class CollectStatManager : public Singleton<CollectStatManager> {
public:
    int getStatRate(int /*statId*/) const { PENDING("collection bonuses"); return 0; }   ///< 10000 doubles an amount
};
