/*
 * Draws a face, a handle and a tray that stretches from one cell to one cell per item. The owner
 * marks a cell with inBounds(), then calls open() or close(), and close() lets choose() take over
 * the marked item. open_ changes at once, and with it the bounds, whereas moving_ stays true until
 * the last callback of the animation.
 */
#include "ui/widgets/TraySlider.h"

#include "engine/action/Actions.h"
#include "engine/graphics/Shapes.h"

#include <cmath>

using namespace engine;

namespace {

constexpr float kHandleWidth = 18;
constexpr float kRollSeconds = 0.25f;
enum Order { TrayOrder = 20, FaceOrder, HandleOrder };

Node* addRectangle(Node* parent, Rect rect, ColorF fill, float borderWidth, ColorF border, int order)
{
    auto* shape =
        Shape::create({rect.origin(), {rect.maxX(), rect.y}, {rect.maxX(), rect.maxY()}, {rect.x, rect.maxY()}}, fill, borderWidth, border);
    parent->addChild(shape, order);
    return shape;
}

// The second step undoes the first, so a pulse that runs to its end leaves the scale as it was.
void pulse(Node* node, float factor) { node->runAction(sequence({scaleBy(0.15f, factor), scaleBy(0.15f, 1 / factor)})); }

}  // namespace

TraySlider* TraySlider::createWithSpritesRectAndColors(const std::vector<Sprite*>& items, Rect face, const Colors& colors)
{
    auto* slider = create();
    slider->initWithSpritesRectAndColors(items, face, colors);
    return slider;
}

void TraySlider::initWithSpritesRectAndColors(const std::vector<Sprite*>& items, Rect face, const Colors& colors)
{
    items_ = items;
    rect_ = face;

    const Rect strip{face.maxX(), face.y, kHandleWidth, face.height};
    tray_ = addRectangle(this, face, colors.tray, 0, colors.trayBorder, TrayOrder);
    handle_ = addRectangle(this, strip, colors.handle, 0.5f, colors.handleBorder, HandleOrder);
    arrow_ = Sprite::create("res/toggleArrow.png");
    arrow_->setPosition(strip.center());
    handle_->addChild(arrow_);

    chosen_ = items.empty() ? Sprite::create() : Sprite::create(items.front()->getPicture());
    chosen_->setPosition(face.center());
    scaleSprite(chosen_);
    addRectangle(this, face, colors.face, 0.5f, colors.faceBorder, FaceOrder)->addChild(chosen_);

    int index = 0;
    for (auto* item : items) {
        item->setPosition(face.center() + Vec2{float(index + 1) * face.width, 0});
        item->setVisible(false);
        scaleSprite(item);
        addChild(item, HandleOrder + index++);
    }
}

void TraySlider::scaleSprite(Sprite* sprite) const
{
    const Size size = sprite->getContentSize();
    const bool wide = size.width > size.height;
    const float measure = wide ? size.width : size.height;
    const float room = wide ? rect_.width : rect_.height;
    // The 0.1 comes off the scale itself: a sprite 200 wide in a cell of 80 gets 0.4 - 0.1 = 0.3
    // and is drawn 60 wide.
    sprite->setScale(measure > room ? room / measure - 0.1f : 1);
}

bool TraySlider::inBounds(Vec2 point)
{
    const Rect bounds{rect_.x, rect_.y, rect_.width + (open_ ? trayWidth() : 0) + kHandleWidth, rect_.height};
    if (rect_.width <= 0 || !bounds.contains(point)) return false;
    previousCell_ = cell_;
    // Cells are counted from the face's left edge. With the face at x 10, 80 wide, and the tray
    // open, a point at 200 gives 190 / 80 = 2.375, so cell 2, which is items_[1].
    cell_ = int(std::floor((point.x - rect_.x) / rect_.width));
    return true;
}

void TraySlider::open()
{
    if (!tray_ || open_) return;
    open_ = true;
    moving_ = true;
    const auto count = float(items_.size());
    // Scaling also multiplies the tray's offset from the origin, and the move makes up for it. For
    // x 10, width 80 and three items the left edge would land at 30; moving by 90 - 30 = 60 puts
    // it at 90, the face's right edge.
    auto* unroll = together({scaleTo(0.2f, count, 1), moveTo(0.2f, {rect_.maxX() - count * rect_.x, 0})});
    tray_->stopActions();
    tray_->runAction(sequence({unroll, call([this] { showItems(); })}));
    handle_->stopActions();
    handle_->runAction(moveTo(kRollSeconds, {trayWidth(), 0}));
    arrow_->setFlipped(true, false);
}

void TraySlider::showItems()
{
    for (auto* item : items_) {
        item->setVisible(true);
        pulse(item, 1.25f);
    }
    moving_ = false;
}

void TraySlider::close()
{
    if (!tray_) return;
    open_ = false;
    moving_ = true;
    choose();
    auto* rollBack = together({scaleTo(kRollSeconds, 1), moveTo(kRollSeconds, {0, 0})});
    // This also drops a showItems() still pending from open(), which would otherwise show the
    // items during closing.
    tray_->stopActions();
    // The wait lasts as long as the two 0.15 s steps of the pulses started in choose(), so they
    // finish before rollIn() hides the items.
    tray_->runAction(sequence({wait(0.3f), call([this] { rollIn(); }), rollBack, call([this] { moving_ = false; })}));
}

void TraySlider::choose()
{
    // The face and the handle past the last item hold nothing to choose, so the picture stays and
    // the previous mark returns.
    if (cell_ < 1 || cell_ > int(items_.size())) {
        cell_ = previousCell_;
        return;
    }
    auto* item = items_[cell_ - 1];
    chosen_->stopActions();
    chosen_->setPicture(item->getPicture());
    // Stopping a pulse halfway leaves an odd scale, so it is set afresh before the next pulse
    // multiplies it.
    scaleSprite(chosen_);
    pulse(chosen_, 1.25f);
    pulse(item, 0.75f);
}

void TraySlider::rollIn()
{
    for (auto* item : items_) item->setVisible(false);
    handle_->stopActions();
    handle_->runAction(moveTo(kRollSeconds, {0, 0}));
    arrow_->setFlipped(false, false);
}
