/*
 * Keeps a set of sprites as large as their widget and decides whether a picture or the program
 * determines that size. Both go through setContentSize, and sizing_ tells them apart, so that
 * ownSize_ holds only what the program asked for. That size comes back when fitting is turned off
 * or slices are set.
 */
#include "engine/ui/PictureWidget.h"

namespace engine {

void PictureWidget::setFitsPicture(bool fits)
{
    fits_ = fits;
    if (keepsSize()) setContentSize(*ownSize_);
}

void PictureWidget::setSlices(Rect middle)
{
    slices_ = middle;
    for (Sprite* sprite : sprites_) sprite->setSlices(middle);
    if (keepsSize()) setContentSize(*ownSize_);
}

// The size stays as it is, but with fitting on, the next main picture can change it.
void PictureWidget::clearSlices()
{
    slices_.reset();
    for (Sprite* sprite : sprites_) sprite->clearSlices();
}

Size PictureWidget::getPictureSize() const
{
    const Sprite* main = mainPicture();
    const Picture* picture = main ? main->getPicture() : nullptr;
    return picture ? picture->getSize() : Size{};
}

void PictureWidget::setContentSize(Size size)
{
    if (!sizing_) ownSize_ = size;
    Widget::setContentSize(size);
    placePictures();
}

Sprite* PictureWidget::addPicture(Sprite* sprite)
{
    // Parts added after setSlices get the same slices.
    if (slices_) sprite->setSlices(*slices_);
    addLook(sprite, sprites_.size());
    sprites_.push_back(sprite);
    return sprite;
}

void PictureWidget::setPicture(Sprite* sprite, std::string_view name)
{
    sprite->setPicture(name);
    if (sprite == mainPicture() && !keepsSize()) {
        const Size before = getContentSize();
        // If the picture can't be had, the old size stays, except that a widget without any size
        // gets 1 × 1.
        const bool isNew = before == Size() && !name.empty();
        sizing_ = true;
        if (const Picture* picture = sprite->getPicture())
            setContentSize(picture->getSize());
        else if (isNew)
            setContentSize({1, 1});
        sizing_ = false;
    }
    placePictures();
}

void PictureWidget::placePictures()
{
    const Size size = getContentSize();
    for (Sprite* sprite : sprites_) {
        sprite->setContentSize(size);
        sprite->setPosition(size.width / 2, size.height / 2);
    }
}

// If the main picture is 100 × 50 and the widget 200 × 50, a picture of 40 × 20 becomes 80 × 20.
// Without a usable main picture, the sprite keeps its size.
void PictureWidget::keepInProportion(Sprite* sprite)
{
    const Size main = getPictureSize(), size = getContentSize();
    if (!sprite || !sprite->getPicture() || main.width <= 0 || main.height <= 0) return;
    const Size own = sprite->getPicture()->getSize();
    sprite->setContentSize({own.width * size.width / main.width, own.height * size.height / main.height});
}

void PictureWidget::copyPicture(Sprite* sprite, const Sprite* other)
{
    if (!other) return;
    sprite->setPicture(other->getPicture());
    sprite->setFlipped(other->isFlippedX(), other->isFlippedY());
    sprite->setShader(other->getShader());
}

void PictureWidget::copyFrom(const Widget& other)
{
    const auto& widget = static_cast<const PictureWidget&>(other);
    fits_ = widget.fits_;
    if (widget.slices_) setSlices(*widget.slices_);
    Widget::copyFrom(other);
    placePictures();
    // Copied last, because a size set during the copy would count as one from the program.
    ownSize_ = widget.ownSize_;
}

}  // namespace engine
