/*
 * Gives a field object one skeleton animation, which stays hidden until spawn() plays it at a
 * position; reset() stops and hides it again. Without an animation, spawn() does nothing, so
 * setAnimation() has to come first.
 */
#include "foundation/CommonObject.h"

#include "engine/skeleton/Skeleton.h"
#include "ui/FigureSounds.h"

using namespace engine;

void CommonObject::setAnimation(std::string_view folder)
{
    if (animation_) return;
    animation_ = Skeleton::create(folder);
    if (!animation_) return;

    animation_->setAnchorPoint({0.5f, 0.5f});
    animation_->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    animation_->setVisible(false);
    animation_->onEvent(ui::playSoundsOf(animation_));
    addChild(animation_);
}

void CommonObject::spawn(Vec2 position)
{
    if (!animation_) return;
    animation_->play("screen_touch", true);
    animation_->setVisible(true);
    setPosition(position);
    // Has to follow setPosition(), because the order is calculated from the new y.
    setGroundZOrder();
    setVisible(true);
}

void CommonObject::reset()
{
    FieldObject::reset();
    if (!animation_) return;
    animation_->stopActions();
    animation_->setVisible(false);
}
