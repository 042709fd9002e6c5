/*
 * Hides and parks freed objects, and orders the others by height: offset 100 at y 30 gives 70.
 */
#include "foundation/FieldObject.h"

#include "engine/core/Numbers.h"

void FieldObject::reset()
{
    setVisible(false);
    setPosition(PARKED);
    setOrder(offsetZOrder_);
    setActiveType(ActiveType::Pooled);
}

void FieldObject::setGroundZOrder() { setOrder(engine::clampTo<int>(float(offsetZOrder_) - getPositionY())); }
