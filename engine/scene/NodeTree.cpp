/*
 * Keeps each node's two child lists, in order of arrival and in drawing order, and moves nodes on
 * and off the scene. adopt() links a child and lets it enter if the parent is on the scene;
 * takeOut() lets it leave, ends its ties if the removal is permanent, and only then unlinks it.
 * Entering calls hooks from the leaves up, leaving from the top down. Flags mark a node that is
 * being taken out, so that requests from its hooks are ignored or wait until it is free.
 */
#include "engine/core/Log.h"
#include "engine/scene/Node.h"
#include "engine/scene/NodeExtras.h"
#include "engine/scene/TouchDispatcher.h"

#include <algorithm>

// Children, and entering and leaving the scene. Hooks may change anything, so loops that call one use a copy of the list
// and check each child again. The pointers in the copy are valid until the end of the frame.
namespace engine {

namespace {

std::uint64_t arrivals = 0;

}  // namespace

void Node::addChild(Node* child)
{
    if (Node* holder = inner(); holder != this) return holder->addChild(child);
    adopt(child, child ? child->order_ : 0, false);
}

void Node::addChild(Node* child, int order)
{
    if (Node* holder = inner(); holder != this) return holder->addChild(child, order);
    adopt(child, order, false);
}

void Node::addChild(Node* child, int order, std::string_view name)
{
    if (Node* holder = inner(); holder != this) return holder->addChild(child, order, name);
    // The same test as in adopt(), so that a refused child keeps its old name.
    if (child && !isWithin(child)) child->setName(name);
    adopt(child, order, false);
}

void Node::addOwnChild(Node* child, int order) { adopt(child, order, true); }

void Node::adopt(Node* child, int order, bool own)
{
    if (!child || isWithin(child)) {
        return log::warn("%s \"%s\" can't take %s as a child", typeName(), name_, child ? "itself or an ancestor" : "null");
    }
    if (child->isLeaving()) {
        // takeOut() still has to unlink the child from its old parent, so linking it now would
        // corrupt both. A later request replaces this one, and moveIfAsked() carries it out.
        child->extras().move = ifAlive(this, [=, this] { adopt(child, order, own); });
        return;
    }
    if (child->parent_) {
        // Not remove(), so the child keeps its components, listeners and timers when it moves.
        child->detach();
        if (child->parent_ || isWithin(child)) return;  // its exit hook has already put it elsewhere
    }

    closeGaps();
    child->addHolder();
    child->parent_ = this;
    child->own_ = own;
    child->order_ = order;
    child->arrival_ = ++arrivals;
    // The newest arrival belongs behind its equals, so appending keeps the list sorted unless the
    // last order is higher: after 0 and 5, another 5 fits, but 3 needs sorting.
    if (!drawn_.empty() && drawn_.back()->order_ > order) unsorted_ = true;
    children_.push_back(child);
    drawn_.push_back(child);
    markChanged();
    // Last, because onEnter() may change the tree and must find the child fully linked.
    if (onScene_) child->enter();
}

void Node::remove() { takeOut(true); }
void Node::detach() { takeOut(false); }

void Node::removeAll()
{
    if (Node* holder = inner(); holder != this) return holder->removeAll();
    // Removed children are deleted from the lists only once, at the end, unless a hook reads the lists before that.
    const bool wasEmptying = std::exchange(emptying_, true);
    // Own children aren't in this list, so a widget keeps its parts.
    for (Node* child : getChildren()) {
        if (child->parent_ == this) child->remove();
    }
    emptying_ = wasEmptying;
    closeGaps();
}

void Node::closeGaps() const
{
    if (!std::exchange(hasGaps_, false)) return;
    // Only the parent pointer tells a gap, so adopt() closes gaps before it links. A child that
    // was removed and added again would otherwise be listed twice.
    const auto hasGone = [this](const Node* child) { return child->parent_ != this; };
    std::erase_if(children_, hasGone);
    std::erase_if(drawn_, hasGone);
}

void Node::takeOut(bool forGood)
{
    if (!parent_ || isLeaving()) return;
    // From here on, a nested remove() or detach() returns at once, and adopt() postpones its work.
    beingTakenOut_ = true;
    if (onScene_) TouchDispatcher::cancelWithin(this);
    leave();
    if (forGood) strip();

    Node* parent = std::exchange(parent_, nullptr);
    if (parent->emptying_) {
        parent->hasGaps_ = true;
    } else {
        std::erase(parent->children_, this);
        std::erase(parent->drawn_, this);
    }
    parent->markChanged();
    own_ = false;
    removeHolder();
    beingTakenOut_ = false;
    moveIfAsked();
}

void Node::enter()
{
    if (onScene_ || isLeaving()) return;
    onScene_ = true;
    for (Node* child : std::vector(children_)) {
        // A child's hook may have taken this node off the scene or moved a sibling.
        if (onScene_ && child->parent_ == this) child->enter();
    }
    // If a hook took this node out and added it again, the inner enter() has already called
    // onEnter().
    if (!onScene_ || entered_) return;
    entered_ = true;
    onEnter();
}

void Node::leave()
{
    if (!onScene_ || exiting_) return;
    exiting_ = true;
    // A node that left before its own onEnter() gets no onExit(). The hook still sees onScene_ as
    // true and the children in place.
    if (std::exchange(entered_, false)) onExit();
    onScene_ = false;
    // Actions end even on detach(), unlike updates, which are skipped until the node enters again.
    if (actions_) stopActions();
    for (Node* child : std::vector(children_)) {
        if (child->parent_ == this) child->leave();
    }
    exiting_ = false;
    // Serves nodes that leave along with one above them. The node being taken out itself is still
    // marked, and waits for the end of takeOut().
    moveIfAsked();
}

void Node::moveIfAsked()
{
    // Emptied before the call, so that a request made during it isn't lost.
    if (extras_ && extras_->move && !isLeaving()) std::exchange(extras_->move, nullptr)();
}

void Node::strip()
{
    if (std::exchange(stripping_, true)) return;
    endTies();
    if (extras_ && !extras_->components.empty()) {
        for (const auto& component : std::vector(extras_->components)) removeComponent(component);
        endTies();  // those that were added by the exit hooks
    }
    // The subtree stays assembled, own children included; only its ties end.
    for (Node* child : std::vector(children_)) {
        if (child->parent_ == this) child->strip();
    }
    stripping_ = false;
}

void Node::endTies()
{
    // A timer bound to this node compares this count with the one at its start. Started at 0, it
    // stops for good at 1, even if the node is added again.
    ++removals_;
    stopUpdates();
    if (actions_) stopActions();
    if (!extras_) return;
    extras_->events.clear();
    while (!extras_->touchListeners.empty()) extras_->touchListeners.back()->stop();
}

void Node::aboutToGo() { strip(); }

bool Node::isWithin(const Node* node) const
{
    for (const Node* above = this; above; above = above->parent_) {
        if (above == node) return true;
    }
    return false;
}

const std::vector<Node*>& Node::listedChildren() const
{
    const Node* holder = const_cast<Node*>(this)->inner();
    holder->closeGaps();
    return holder->children_;
}

std::vector<Node*> Node::getChildren() const
{
    std::vector<Node*> children = listedChildren();
    std::erase_if(children, [](const Node* child) { return child->own_; });
    return children;
}

Node* Node::getChild(std::string_view name) const
{
    if (name.empty()) return nullptr;
    for (Node* child : listedChildren()) {
        if (child->own_) continue;
        if (child->name_ == name) return child;
        // Searches a child's whole subtree before its next sibling, so a deep match can win over a
        // later direct child.
        if (Node* below = child->getChild(name)) return below;
    }
    return nullptr;
}

Node* Node::getDirectChild(std::string_view name) const
{
    if (name.empty()) return nullptr;
    for (Node* child : listedChildren()) {
        if (!child->own_ && child->name_ == name) return child;
    }
    return nullptr;
}

Node* Node::getChildByTag(int tag) const
{
    for (Node* child : listedChildren()) {
        if (!child->own_ && child->tag_ == tag) return child;
    }
    return nullptr;
}

void Node::setOrder(int order)
{
    if (order == order_) return;
    order_ = order;
    // Counts as a new arrival, so the node is drawn after siblings that already have this order.
    arrival_ = ++arrivals;
    if (!parent_) return;
    parent_->unsorted_ = true;
    parent_->markChanged();
}

const std::vector<Node*>& Node::getDrawnChildren() const
{
    closeGaps();
    if (!std::exchange(unsorted_, false)) return drawn_;
    // An insertion sort, because fighters get a new order in every frame, but few of them change places.
    const auto isBehind = [](const Node* a, const Node* b) {
        return std::pair(a->order_, a->arrival_) < std::pair(b->order_, b->arrival_);
    };
    for (auto next = drawn_.begin(); next != drawn_.end(); ++next) {
        if (next == drawn_.begin() || !isBehind(*next, next[-1])) continue;
        // Everything before next is sorted. With orders 1, 3, 2, the 2 is rotated in front of the
        // 3; a list already in order costs one comparison per child.
        std::rotate(std::upper_bound(drawn_.begin(), next, *next, isBehind), next, next + 1);
    }
    return drawn_;
}

}  // namespace engine
