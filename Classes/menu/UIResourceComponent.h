#pragma once

#include "engine/core/Pending.h"
#include "foundation/UIComponentBase.h"

/// The bar of currencies at the top of the play screen.
class UIResourceComponent : public UIComponentBase {
public:
    void setTouchEnabled(bool) { PENDING("the resource counters"); }

protected:
    void createUI() override { PENDING("the resource counters"); }
};
