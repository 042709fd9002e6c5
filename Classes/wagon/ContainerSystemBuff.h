#pragma once

#include "engine/core/Pending.h"
#include "engine/ui/Layout.h"

/// The row of the buffs in force, with the time that each has left.
class ContainerSystemBuff : public engine::Layout {
public:
    static ContainerSystemBuff* create() { return engine::make<ContainerSystemBuff>(); }

    void setCentered(bool) { PENDING("the slots"); }  ///< centred slots only show, and take no touches
};
