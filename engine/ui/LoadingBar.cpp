/*
 * Shows a share of a picture by cutting its sprite, while the widget keeps its full size. The
 * percentage and the side are stored here, and a change of either passes both to the sprite.
 */
#include "engine/ui/LoadingBar.h"

#include "engine/ui/CutSprite.h"

namespace engine {

LoadingBar* LoadingBar::create(std::string_view picture, float percent)
{
    auto* bar = make<LoadingBar>();
    if (!picture.empty()) bar->setPicture(picture);
    bar->setPercent(percent);
    return bar;
}

bool LoadingBar::init()
{
    PictureWidget::init();
    sprite_ = CutSprite::create();
    addPicture(sprite_);
    return true;
}

// Defined here because turning a CutSprite into a Sprite needs its full type, which the header
// only declares.
Sprite* LoadingBar::mainPicture() const { return sprite_; }
void LoadingBar::setPicture(std::string_view name) { PictureWidget::setPicture(sprite_, name); }

void LoadingBar::setPercent(float percent)
{
    percent_ = percent > 0 ? std::min(percent, 100.f) : 0;  // not-a-number is 0, too
    cut();
}

void LoadingBar::setFromRight(bool fromRight)
{
    fromRight_ = fromRight;
    cut();
}

void LoadingBar::cut() { sprite_->setShare(percent_ / 100, fromRight_); }

// The setters are used so that the new sprite is cut, too.
void LoadingBar::copyFrom(const Widget& other)
{
    const auto& bar = static_cast<const LoadingBar&>(other);
    copyPicture(sprite_, bar.sprite_);
    setFromRight(bar.fromRight_);
    setPercent(bar.percent_);
    PictureWidget::copyFrom(other);
}

}  // namespace engine
