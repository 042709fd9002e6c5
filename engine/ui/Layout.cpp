/*
 * Gives a widget a solid colour, a picture behind its content and clipping, each switched on
 * separately. The colour is painted by draw, while the picture is a sprite that is made on first
 * use and gets every size set here. Clipping encloses the drawing of the whole tree, and a point
 * outside counts as cut off only while it is on.
 */
#include "engine/ui/Layout.h"

#include "engine/graphics/Renderer.h"

#include <algorithm>

namespace engine {

Layout* Layout::create(Size size)
{
    auto* layout = Layout::create();
    layout->setContentSize(size);
    return layout;
}

bool Layout::init()
{
    Widget::init();
    setAnchorPoint({0, 0});
    return true;
}

void Layout::setBackground(Color color, int opacity)
{
    background_ = color;
    backgroundOpacity_ = std::clamp(opacity, 0, 255);
    setBackgroundOn(true);
}

void Layout::setBackgroundOn(bool on)
{
    backgroundOn_ = on;
    markChanged();
}

void Layout::setBackgroundOpacity(int opacity)
{
    backgroundOpacity_ = std::clamp(opacity, 0, 255);
    markChanged();
}

// With the anchor at a corner, the sprite needs just a new size when the layout's changes. After
// this call backgroundPicture_ isn't null, which the setters rely on.
Sprite* Layout::backgroundPicture()
{
    if (!backgroundPicture_) {
        backgroundPicture_ = Sprite::create();
        backgroundPicture_->setAnchorPoint({0, 0});
        addLook(backgroundPicture_);
    }
    return backgroundPicture_;
}

void Layout::setBackgroundPicture(std::string_view picture, int opacity)
{
    backgroundPicture()->setPicture(picture);
    backgroundPicture_->setContentSize(getContentSize());
    backgroundPicture_->setOpacity(opacity);
}

void Layout::setBackgroundSlices(Rect middle)
{
    backgroundSlices_ = middle;
    backgroundPicture()->setSlices(middle);
}

Size Layout::getBackgroundPictureSize() const
{
    const Picture* picture = backgroundPicture_ ? backgroundPicture_->getPicture() : nullptr;
    return picture ? picture->getSize() : Size{};
}

void Layout::setClipping(bool on)
{
    clipping_ = on;
    markChanged();
}

bool Layout::cuts(Vec2 worldPoint) const { return clipping_ && !contains(worldPoint); }

void Layout::setContentSize(Size size)
{
    Widget::setContentSize(size);
    if (backgroundPicture_) backgroundPicture_->setContentSize(size);
}

void Layout::draw(Renderer& renderer)
{
    if (!backgroundOn_ || backgroundOpacity_ == 0) return;
    const Size size = getContentSize();
    if (size.width <= 0 || size.height <= 0) return;
    // The opacity replaces the alpha of the colour.
    renderer.add(paintWith(nullptr), {Vec2(), size}, Color(background_.r, background_.g, background_.b, backgroundOpacity_));
}

void Layout::drawTree(Renderer& renderer)
{
    if (!clipping_) return Widget::drawTree(renderer);
    renderer.pushClip({Vec2(), getContentSize()});
    Widget::drawTree(renderer);
    renderer.popClip();
}

// Slices can't exist without a sprite, since setting them makes one, so a layout without a sprite
// has none to copy. The colour fields are written directly, because setBackground would also turn
// the background on.
void Layout::copyFrom(const Widget& other)
{
    const auto& layout = static_cast<const Layout&>(other);
    if (layout.backgroundPicture_) {
        backgroundPicture()->setPicture(layout.backgroundPicture_->getPicture());
        backgroundPicture_->setOpacity(layout.backgroundPicture_->getOpacity());
        if (layout.backgroundSlices_) setBackgroundSlices(*layout.backgroundSlices_);
    }
    background_ = layout.background_;
    backgroundOpacity_ = layout.backgroundOpacity_;
    backgroundOn_ = layout.backgroundOn_;
    setClipping(layout.clipping_);
    Widget::copyFrom(other);
}

}  // namespace engine
