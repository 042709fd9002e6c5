#pragma once

#include "engine/action/Action.h"
#include "engine/core/Geometry.h"

/// Moves a node once around a point, starting from its position. Nothing here uses it yet.
class RotateAround : public engine::TimedAction {
public:
    static RotateAround* create(float seconds, engine::Vec2 centre, bool clockwise)
    {
        return engine::make<RotateAround>(seconds, centre, clockwise);
    }
    bool init(float seconds, engine::Vec2 centre, bool clockwise);

    void startWithTarget(engine::Node* target) override;
    void update(float progress) override;
    Action* clone() const override { return create(getDuration(), centre_, clockwise_); }
    Action* reverse() const override { return create(getDuration(), centre_, true); }  ///< always clockwise

private:
    engine::Vec2 centre_;
    engine::Vec2 arm_;
    bool clockwise_ = false;
};
