#pragma once

#include "engine/core/Pending.h"
#include "foundation/UIComponentBase.h"

/// The card that tells which content opens next.
class UINextContentNoticeComponent : public UIComponentBase {
public:
    void setVisible(bool) { PENDING("the card"); }

protected:
    void createUI() override { PENDING("the card"); }
};
