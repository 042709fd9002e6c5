#pragma once

#include "engine/scene/Node.h"
#include "foundation/ObjectTypes.h"

/// Anything that appears on the battle field. Created once per scene, and hidden far away while it is free.
class FieldObject : public engine::Node {
public:
    static constexpr engine::Vec2 PARKED{2147483648.f, 2147483648.f};

    virtual void reset();  ///< returns it to the pool

    ActiveType getActiveType() const { return activeType_; }
    void setActiveType(ActiveType type) { activeType_ = type; }

    // Objects that are lower on the screen are drawn in front.
    int getOffsetZOrder() const { return offsetZOrder_; }
    void setOffsetZOrder(int order) { offsetZOrder_ = order; }
    int getGroundZOrder() const { return getOrder(); }
    void setGroundZOrder();
    void setGroundZOrder(int y) { setOrder(offsetZOrder_ - y); }

private:
    ActiveType activeType_ = ActiveType::None;
    int offsetZOrder_ = 0;
};
