/*
 * Turns the arm from the centre to the starting position by up to 360 degrees, negative for
 * clockwise; a progress of 0.25 gives 90 or -90.
 */
#include "battle/characters/actions/RotateAround.h"

#include "engine/scene/Node.h"

bool RotateAround::init(float seconds, engine::Vec2 centre, bool clockwise)
{
    centre_ = centre;
    clockwise_ = clockwise;
    return TimedAction::init(seconds);
}

void RotateAround::startWithTarget(engine::Node* target)
{
    TimedAction::startWithTarget(target);
    arm_ = target->getPosition() - centre_;
}

void RotateAround::update(float progress)
{
    target_->setPosition(centre_ + arm_.rotated(float(engine::radians((clockwise_ ? -360 : 360) * progress))));
}
