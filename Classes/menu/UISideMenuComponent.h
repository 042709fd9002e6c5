#pragma once

#include "engine/core/Pending.h"
#include "foundation/UIComponentBase.h"

/// The columns of buttons on both sides of the play screen.
class UISideMenuComponent : public UIComponentBase {
public:
    void setAutoMode() { PENDING("the side buttons"); }  ///< shows anew whether bosses are challenged without asking

protected:
    void createUI() override { PENDING("the side buttons"); }
};
