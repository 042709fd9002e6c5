#pragma once

#include "engine/core/Pending.h"
#include "foundation/UIComponentBase.h"

/// The hint that asks a new player to tap the field.
class UITutorialTapComponent : public UIComponentBase {
public:
    void setVisible(bool) { PENDING("the hint"); }

protected:
    void createUI() override { PENDING("the hint"); }
};
