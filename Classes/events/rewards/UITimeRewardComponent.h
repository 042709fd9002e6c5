#pragma once

#include "engine/core/Pending.h"
#include "foundation/UIComponentBase.h"

/// The stage's button for the time reward.
class UITimeRewardComponent : public UIComponentBase {
public:
    void setVisible(bool) { PENDING("the button"); }

protected:
    void createUI() override { PENDING("the button"); }
};
