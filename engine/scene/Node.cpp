/*
 * Stores a node's own values and derives its transforms from them on demand, so nothing here
 * caches a matrix that could become outdated. Setters of geometry and look report changes through
 * markChanged(), which passes them up to the root. World coordinates come from multiplying the
 * transforms along the parents, and the way back uses the inverse. Rarely used data is in Extras,
 * which is created by the first write that needs it.
 */
#include "engine/scene/Node.h"

#include "engine/scene/Frame.h"
#include "engine/scene/NodeExtras.h"

#include <algorithm>

// A node's properties and geometry. Its children and life cycle are in NodeTree.cpp.
namespace engine {

Node::Node() = default;

Node::~Node()
{
    endTies();
    for (Node* child : children_) {
        // Cleared before the hold ends, because a child that something else still holds would keep
        // a pointer to this destroyed node.
        child->parent_ = nullptr;
        child->removeHolder();
    }
}

Node::Extras& Node::extras()
{
    if (!extras_) extras_ = std::make_unique<Extras>();
    return *extras_;
}

void Node::markChanged()
{
    // Stopping at a marked node relies on all nodes above it being marked too. A new child is
    // marked from the start, so adopt() marks the parent itself.
    for (Node* node = this; node && !node->changed_; node = node->parent_) node->changed_ = true;
}

Vec2 Node::getPosition() const
{
    if (!relative_) return position_;
    const Size room = parent_ ? parent_->getContentSize() : Size{};
    // Fractions (0.5, 0.25) in a parent of 200 by 100 give (100, 25). Without a parent the result
    // is (0, 0).
    return {position_.x * room.width, position_.y * room.height};
}

void Node::setPosition(Vec2 position)
{
    if (position == position_ && !relative_) return;
    position_ = position;
    relative_ = false;
    markChanged();
}

// On a relative node, this also turns the other coordinate into fixed points, at its present
// value.
void Node::setPositionX(float x) { setPosition(Vec2{x, getPositionY()}); }
void Node::setPositionY(float y) { setPosition(Vec2{getPositionX(), y}); }

void Node::setRelativePosition(Vec2 fractions)
{
    position_ = fractions;
    relative_ = true;
    markChanged();
}

void Node::setPositionByAnchor(bool on)
{
    byAnchor_ = on;
    markChanged();
}

void Node::setAnchorPoint(Vec2 anchor)
{
    if (std::exchange(anchor_, anchor) != anchor) markChanged();
}

Size Node::getContentSize() const { return size_; }

void Node::setContentSize(Size size)
{
    if (std::exchange(size_, size) != size) markChanged();
}

void Node::setScale(float x, float y)
{
    if (std::exchange(scale_, {x, y}) != Vec2{x, y}) markChanged();
}

void Node::setRotation(float degrees)
{
    if (std::exchange(rotation_, degrees) != degrees) markChanged();
}

void Node::setExtraTransform(const Affine& affine)
{
    // The identity drops the stored transform, so ending a shake doesn't create extras.
    if (affine != Affine{}) {
        extras().transform = affine;
    } else if (extras_) {
        extras_->transform.reset();
    }
    markChanged();
}

void Node::setVisible(bool visible)
{
    if (std::exchange(visible_, visible) != visible) markChanged();
}

void Node::setOpacity(int opacity)
{
    opacity = std::clamp(opacity, 0, 255);
    if (std::exchange(opacity_, opacity) != opacity) markChanged();
}

void Node::setColor(Color color)
{
    if (std::exchange(color_, color) != color) markChanged();
}

void Node::setCascadeOpacity(bool on)
{
    if (std::exchange(cascadeOpacity_, on) != on) markChanged();
}

void Node::setCascadeColor(bool on)
{
    if (std::exchange(cascadeColor_, on) != on) markChanged();
}

bool Node::isShown() const
{
    for (const Node* node = this; node; node = node->parent_) {
        if (!node->visible_) return false;
    }
    return onScene_;
}

const Payload& Node::getUserData() const
{
    static const Payload& nothing = *new Payload;
    return extras_ ? extras_->userData : nothing;
}

void Node::setUserData(Payload data) { extras().userData = std::move(data); }

Affine Node::toParentTransform() const
{
    const Size size = getContentSize();
    const Vec2 anchor{size.width * anchor_.x, size.height * anchor_.y};

    Affine own = Affine::scaling(scale_.x, scale_.y);
    if (rotation_ != 0) own = Affine::rotation(float(-radians(rotation_))) * own;
    // The anchor is the fixed point of scaling and rotation. With size 100 by 50, anchor (0.5,
    // 0.5), scale 2 and position (10, 20), the corner goes to (-90, -30). With byAnchor_ off it is
    // (-40, -5), since the anchor is added back unscaled.
    Vec2 origin = own(getShift() - anchor);
    if (!byAnchor_) origin += anchor;
    origin += getPosition();
    own.tx = origin.x;
    own.ty = origin.y;
    return extras_ && extras_->transform ? *extras_->transform * own : own;
}

Affine Node::toWorldTransform() const { return parent_ ? parent_->toWorldTransform() * toParentTransform() : toParentTransform(); }

Vec2 Node::toWorld(Vec2 point) const { return toWorldTransform()(point); }

Vec2 Node::toLocal(Vec2 worldPoint) const
{
    const auto back = toWorldTransform().inverse();
    // A scale of 0 has no inverse, so each point then becomes (0, 0).
    return back ? (*back)(worldPoint) : Vec2{};
}

Rect Node::getBoundingBox() const { return toParentTransform()(Rect{Vec2{}, getContentSize()}); }

Rect Node::getWorldBox() const { return parent_ ? parent_->toWorldTransform()(getBoundingBox()) : getBoundingBox(); }

bool Node::contains(Vec2 worldPoint, Vec2 margin) const
{
    const Size size = getContentSize();
    if (size.width <= 0 || size.height <= 0) return false;
    const auto back = toWorldTransform().inverse();
    // Tested in the node's own points, so at scale 2 a margin of 10 reaches 20 units in the
    // parent.
    return back && Rect{-margin.x, -margin.y, size.width + 2 * margin.x, size.height + 2 * margin.y}.contains((*back)(worldPoint));
}

void Node::startUpdates()
{
    // The flag keeps a single entry in the frame's list; a second one would run update() twice per
    // frame.
    if (!std::exchange(updating_, true)) frame::startUpdates(this, nullptr);
}

void Node::stopUpdates()
{
    if (std::exchange(updating_, false)) frame::stopUpdates(this, nullptr);
}

void Node::listen(std::string_view event, Callback<void(const Payload&)> listener)
{
    extras().events.push_back(Events::listenForNode(this, event, std::move(listener)));
}

}  // namespace engine
