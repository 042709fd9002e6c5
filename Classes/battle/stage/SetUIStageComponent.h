#pragma once

#include "battle/stage/SetUIBase.h"

/// Composes the stage's screen.
class SetUIStageComponent : public SetUIBase {
protected:
    void setContentUI() override;
};
