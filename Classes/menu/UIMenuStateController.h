#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// Which menus are open to the player, and which are still locked.
class UIMenuStateController : public Singleton<UIMenuStateController> {
public:
    void setMenuState(int /*contentId*/, bool /*locked*/) { PENDING("the menus"); }
};
