#pragma once

#include "engine/core/Pending.h"
#include "foundation/UIComponentBase.h"

/// The heroes' speech bubbles.
class UITalkBoxComponent : public UIComponentBase {
public:
    void start() { PENDING("the speech bubbles"); }
    void stop() { PENDING("the speech bubbles"); }

protected:
    void createUI() override {}
};
