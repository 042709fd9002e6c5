#pragma once

#include "engine/core/Pending.h"
#include "foundation/UIComponentBase.h"

/// Base of the treasure dungeon's four games.
class UITreasureComponentBase : public UIComponentBase {
public:
    void exit(bool /*stopFirst*/) { PENDING("the treasure dungeon's games"); }  ///< the player wants to leave
};
