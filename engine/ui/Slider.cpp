#include "engine/ui/Slider.h"

#include "engine/core/Numbers.h"
#include "engine/ui/CutSprite.h"

#include <algorithm>
#include <cmath>

namespace engine {

bool Slider::init()
{
    PictureWidget::init();
    bar_ = addPicture();
    progress_ = CutSprite::create();
    addPicture(progress_);
    ball_ = Sprite::create();
    addLook(ball_);
    setTouchEnabled(true);
    placePictures();
    return true;
}

void Slider::setPictures(std::string_view bar, std::string_view progress, std::string_view ball)
{
    setPicture(bar_, bar);
    setPicture(progress_, progress);
    ball_->setPicture(ball);
    setTouchMargin({ball_->getContentSize().width / 2, ball_->getContentSize().height / 2});  // it sticks out of the bar
}

void Slider::setMaximum(int maximum)
{
    maximum_ = std::max(maximum, 0);
    setValue(value_);
}

void Slider::setValue(int value)
{
    value_ = std::clamp(value, 0, maximum_);
    placePictures();
}

void Slider::placePictures()
{
    PictureWidget::placePictures();
    if (!ball_) return;
    const float share = maximum_ > 0 ? float(value_) / float(maximum_) : 0;
    // If the fill is slightly smaller than the bar, the rim stays visible.
    const Picture* fill = progress_->getPicture();
    if (fill && fill->getSize().width > getPictureSize().width * 0.8f) keepInProportion(progress_);
    progress_->setShare(share);
    ball_->setPosition(getContentSize().width * share, getContentSize().height / 2);
}

bool Slider::follow(const Touch& touch)
{
    const float width = getContentSize().width;
    const double share = width > 0 ? std::clamp(toLocal(touch.getPosition()).x / width, 0.f, 1.f) : 0;
    const int before = value_;
    setValue(clampTo<int>(std::lround(share * maximum_)));
    return value_ != before;
}

bool Slider::onTouchBegan(const Touch& touch)
{
    PictureWidget::onTouchBegan(touch);
    const bool isNew = follow(touch);
    listener_(this, Event::Pressed);
    if (isNew) listener_(this, Event::Changed);
    return true;
}

void Slider::onTouchMoved(const Touch& touch)
{
    PictureWidget::onTouchMoved(touch);
    if (follow(touch)) listener_(this, Event::Changed);
}

void Slider::onTouchEnded(const Touch& touch)
{
    PictureWidget::onTouchEnded(touch);
    listener_(this, Event::Released);
}

void Slider::onTouchCancelled(const Touch& touch)
{
    PictureWidget::onTouchCancelled(touch);
    listener_(this, Event::Released);
}

void Slider::copyFrom(const Widget& other)
{
    const auto& slider = static_cast<const Slider&>(other);
    copyPicture(bar_, slider.bar_);
    copyPicture(progress_, slider.progress_);
    copyPicture(ball_, slider.ball_);
    PictureWidget::copyFrom(other);
    setMaximum(slider.maximum_);
    setValue(slider.value_);
}

}  // namespace engine
