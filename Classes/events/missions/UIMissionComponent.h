#pragma once

#include "engine/core/Pending.h"
#include "foundation/UIComponentBase.h"

/// The strip that shows the current mission on the stage.
class UIMissionComponent : public UIComponentBase {
public:
    void setVisible(bool) { PENDING("the mission strip"); }

protected:
    void createUI() override { PENDING("the mission strip"); }
};
