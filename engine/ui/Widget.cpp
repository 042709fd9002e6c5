#include "engine/ui/Widget.h"

#include "engine/graphics/Renderer.h"
#include "engine/ui/Fingers.h"

namespace engine {

namespace {

constexpr Color kDimmed{217, 217, 217};

}  // namespace

bool Widget::init()
{
    setAnchorPoint({0.5f, 0.5f});
    return true;
}

void Widget::setTouchEnabled(bool enabled)
{
    touch_ = enabled;
    switchTouches();
}

void Widget::setEnabled(bool enabled)
{
    enabled_ = enabled;
    switchTouches();
}

void Widget::setSwallowTouches(bool swallow)
{
    swallow_ = swallow;
    if (touches_) touches_->swallows = swallow;
}

void Widget::setBright(bool bright) { bright_ = bright; }

// Most widgets never take touches, so the listener is only created when touches are switched on.
void Widget::switchTouches()
{
    if (touch_ && !touches_) followTouches();
    if (touches_) touches_->setEnabled(touch_ && enabled_);
}

void Widget::followTouches()
{
    Fingers::watch();
    touches_ = TouchListener::create();
    touches_->swallows = swallow_;
    touches_->began = [this](const Touch& touch) {
        if (!hitTest(touch.getPosition())) return false;
        touchStart_ = touchPosition_ = touch.getPosition();
        Fingers::take(touch, this);
        const bool follows = onTouchBegan(touch);
        if (!follows) Fingers::drop(touch, this);
        return follows;
    };
    touches_->moved = [this](const Touch& touch) {
        Fingers::hear(touch, this);
        touchStart_ = touch.getStart();
        touchPosition_ = touch.getPosition();
        onTouchMoved(touch);
    };
    touches_->ended = [this](const Touch& touch) {
        Fingers::hear(touch, this);
        touchStart_ = touch.getStart();
        touchPosition_ = touch.getPosition();
        if (Fingers::reaches(touch, this))
            onTouchEnded(touch);
        else
            onTouchCancelled(touch);
        Fingers::drop(touch, this);
    };
    touches_->cancelled = [this](const Touch& touch) {
        touchStart_ = touch.getStart();
        touchPosition_ = touch.getPosition();
        if (Fingers::endingOf(touch, this) == Fingers::Ending::Told)
            onTouchCancelled(touch);
        else
            press(touch, false);
        Fingers::drop(touch, this);
    };
    touches_->attach(this);
}

// A node that was removed permanently has lost its listeners, but for widgets, taking touches is a property and must be restored.
void Widget::onEnter()
{
    if (touches_ && !touches_->getNode()) touches_->attach(this);
}

bool Widget::hitTest(Vec2 worldPoint) { return isUnder(worldPoint); }

void Widget::press(const Touch& touch, bool over)
{
    const bool pressed = Fingers::setOver(touch, this, over);
    if (pressed == pressed_) return;
    pressed_ = pressed;
    showPressed(pressed);
}

void Widget::drawTree(Renderer& renderer)
{
    if (dimmed_) renderer.dim(kDimmed);
    Drawable::drawTree(renderer);
}

bool Widget::onTouchBegan(const Touch& touch)
{
    press(touch, true);
    report(Phase::Began);
    return true;
}

void Widget::onTouchMoved(const Touch& touch)
{
    press(touch, isUnder(touch.getPosition()));
    report(Phase::Moved);
}

void Widget::onTouchEnded(const Touch& touch)
{
    press(touch, false);
    report(Phase::Ended);
    click();
}

void Widget::onTouchCancelled(const Touch& touch)
{
    press(touch, false);
    report(Phase::Cancelled);
}

// A new node is added in front of all others, so those that belong in front of it are added again.
void Widget::addLook(Node* part, std::size_t place)
{
    const auto at = look_.begin() + std::ptrdiff_t(std::min(place, look_.size()));
    std::vector<Node*> inFront(at, look_.end());
    for (Node* child : getDrawnChildren())
        if (child->getOrder() == 0 && std::find(look_.begin(), look_.end(), child) == look_.end()) inFront.push_back(child);
    look_.insert(at, part);
    addOwnChild(part);
    if (getShader()) engine::setShader(part, getShader());
    for (Node* node : inFront) {
        node->setOrder(1);
        node->setOrder(0);
    }
}

Widget* Widget::clone() const
{
    Widget* copy = createClone();
    copy->copyFrom(*this);
    for (Node* child : getChildren())
        if (auto* widget = dynamic_cast<Widget*>(child)) copy->addChild(widget->clone(), widget->getOrder());
    return copy;
}

void Widget::copyFrom(const Widget& other)
{
    setName(other.getName());
    setTag(other.getTag());
    setAnchorPoint(other.getAnchorPoint());
    setPosition(other.getPosition());
    setScale(other.getScaleX(), other.getScaleY());
    setRotation(other.getRotation());
    setVisible(other.isVisible());
    setOpacity(other.getOpacity());
    setColor(other.getColor());
    setCascadeOpacity(other.isCascadeOpacity());
    setCascadeColor(other.isCascadeColor());
    setOrder(other.getOrder());
    setTouchEnabled(other.isTouchEnabled());
    setSwallowTouches(other.isSwallowTouches());
    setTouchMargin(other.touchMargin_);
    setEnabled(other.isEnabled());
    setBright(other.isBright());
    if (other.getShader()) setShader(other.getShader());
    if (getContentSize() != other.getContentSize()) setContentSize(other.getContentSize());
}

}  // namespace engine
