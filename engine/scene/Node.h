#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Color.h"
#include "engine/core/Geometry.h"
#include "engine/core/Object.h"
#include "engine/core/Payload.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Action;
class Component;
class Renderer;
class TouchListener;
struct NodeActions;

/// An element of the scene tree, with a position, size, look and children.
class Node : public Object {
public:
    static Node* create() { return make<Node>(); }
    virtual bool init() { return true; }

    // The tree. A parent holds its children. A child that is added to a node on the scene enters the scene at once.
    virtual void addChild(Node* child);
    virtual void addChild(Node* child, int order);
    virtual void addChild(Node* child, int order, std::string_view name);
    virtual void remove();     ///< permanently: ends all updates, timers, listeners and components below it
    virtual void removeAll();  ///< remove() for all children
    void detach();             ///< only takes it out; everything below it pauses until it enters again
    Node* getParent() const { return parent_; }
    std::vector<Node*> getChildren() const;       ///< a copy of the list, in the order in which they were added
    Node* getChild(std::string_view name) const;  ///< the first match anywhere below
    Node* getDirectChild(std::string_view name) const;
    Node* getChildByTag(int tag) const;
    template <class T>
    T* getChild(std::string_view name) const
    {
        return dynamic_cast<T*>(getChild(name));
    }
    bool isWithin(const Node* node) const;    ///< that node itself, or anywhere below it
    bool isOwnChild() const { return own_; }  ///< it is a part of its parent, added with addOwnChild()

    // On the scene or not. These hooks are empty, so overrides needn't call them.
    bool isOnScene() const { return onScene_; }
    bool isShown() const;  ///< on the scene, and visible together with all nodes above it
    virtual void onEnter() {}
    virtual void onExit() {}

    // Behaviour.
    bool addComponent(Component* component);
    bool removeComponent(Component* component);
    bool removeComponent(std::string_view name);
    Component* getComponent(std::string_view name) const;
    void startUpdates();  ///< update() runs from the next frame on, while the node is on the scene
    void stopUpdates();
    virtual void update(float seconds) { (void)seconds; }
    void listen(std::string_view event, Callback<void(const Payload&)> listener);  ///< paused while the node isn't on the scene

    // Actions.
    void runAction(Action* action, int tag = -1);
    void stopActions();
    void stopAction(int tag);
    bool hasAction(int tag) const;
    bool hasActions() const;

    // Position and size, in points. Positions are those of the anchor, in the parent's coordinates.
    Vec2 getPosition() const;
    float getPositionX() const { return getPosition().x; }
    float getPositionY() const { return getPosition().y; }
    virtual void setPosition(Vec2 position);
    void setPosition(float x, float y) { setPosition(Vec2{x, y}); }
    void setPositionX(float x);
    void setPositionY(float y);
    void setRelativePosition(Vec2 fractions);  ///< follows the parent's size until a position is set
    void setPositionByAnchor(bool on);         ///< when off, the position is that of the lower left corner
    Vec2 getAnchorPoint() const { return anchor_; }
    virtual void setAnchorPoint(Vec2 anchor);
    virtual Size getContentSize() const;
    virtual void setContentSize(Size size);
    float getScale() const { return getScaleX(); }
    float getScaleX() const { return scale_.x; }
    float getScaleY() const { return scale_.y; }
    void setScale(float both) { setScale(both, both); }
    virtual void setScale(float x, float y);
    void setScaleX(float x) { setScale(x, getScaleY()); }
    void setScaleY(float y) { setScale(getScaleX(), y); }
    float getRotation() const { return rotation_; }  ///< degrees clockwise; may be above 360
    void setRotation(float degrees);
    void setExtraTransform(const Affine& affine);  ///< in addition to the node's own, for shakes

    // Look.
    bool isVisible() const { return visible_; }
    virtual void setVisible(bool visible);
    int getOpacity() const { return opacity_; }
    virtual void setOpacity(int opacity);  ///< 0 to 255, clamped
    Color getColor() const { return color_; }
    virtual void setColor(Color color);
    bool isCascadeOpacity() const { return cascadeOpacity_; }
    virtual void setCascadeOpacity(bool on);  ///< whether this node's opacity also applies to the children
    bool isCascadeColor() const { return cascadeColor_; }
    virtual void setCascadeColor(bool on);
    int getOrder() const { return order_; }  ///< drawing order among siblings
    virtual void setOrder(int order);

    // Data for the code that uses the node.
    const std::string& getName() const { return name_; }
    void setName(std::string_view name) { name_ = name; }
    int getTag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }
    const Payload& getUserData() const;
    void setUserData(Payload data);

    // World coordinates are those of the scene. They are correct as soon as the tree is built, even before it is drawn.
    Affine toParentTransform() const;
    Affine toWorldTransform() const;
    Vec2 toWorld(Vec2 point) const;
    Vec2 toLocal(Vec2 worldPoint) const;
    virtual Rect getBoundingBox() const;  ///< in the parent's coordinates, scaled
    Rect getWorldBox() const;
    bool contains(Vec2 worldPoint, Vec2 margin = {}) const;  ///< or at most `margin` beside it, in its own points

    // For classes that extend the tree.
    virtual Node* inner() { return this; }  ///< the node to which addChild, searches and removeAll apply
    virtual void draw(Renderer& renderer) { (void)renderer; }
    virtual void drawTree(Renderer& renderer);  ///< itself and everything below; overridden for clipping and masks
    virtual Rect drawnBox() const { return {Vec2{}, getContentSize()}; }  ///< where draw() may draw, in its own coordinates
    virtual Vec2 getShift() const { return {}; }                          ///< an additional movement, in its own coordinates
    virtual bool cuts(Vec2 /*worldPoint*/) const { return false; }        ///< hides everything below it at that point

    NodeActions& getActions();  ///< for engine/action

    // For engine/graphics.
    const std::vector<Node*>& getDrawnChildren() const;  ///< in drawing order, with own children; below order 0 before the node
    bool hasChanged() const { return changed_; }         ///< position, size, look or children, here or below, since markDrawn()
    void markDrawn() { changed_ = false; }
    void markChanged();  ///< marks the node and those above it, up to the first that is marked already
    Rect treeBox;        ///< around everything that the subtree draws, in its own coordinates, at the last markDrawn()

    Node();

protected:
    ~Node() override;
    void aboutToGo() override;

    void addOwnChild(Node* child, int order = 0);  ///< for the parts of a widget, which are drawn but don't count as children

private:
    friend class Director;
    friend class Timer;
    friend class TouchDispatcher;

    struct Extras;
    Extras& extras();

    void adopt(Node* child, int order, bool own);
    void takeOut(bool forGood);
    void enter();
    void leave();
    void strip();
    void endTies();
    void moveIfAsked();
    bool isLeaving() const { return beingTakenOut_ || exiting_; }
    void closeGaps() const;
    const std::vector<Node*>& listedChildren() const;

    Node* parent_ = nullptr;
    mutable std::vector<Node*> children_;  // held; in the order in which they were added, including own children
    mutable std::vector<Node*> drawn_;     // the same in drawing order, unless unsorted_
    std::unique_ptr<Extras> extras_;
    std::shared_ptr<NodeActions> actions_;
    std::string name_;

    Vec2 position_;  // fractions of the parent's size if relative_
    Vec2 anchor_;
    Vec2 scale_{1, 1};
    Size size_;
    float rotation_ = 0;
    Color color_ = Color::white;
    int opacity_ = 255;
    int tag_ = -1;
    int order_ = 0;
    std::uint64_t arrival_ = 0;  // decides between equal orders
    unsigned removals_ = 0;      // how often it was removed permanently

    bool visible_ = true;
    bool cascadeOpacity_ = false;
    bool cascadeColor_ = false;
    bool byAnchor_ = true;
    bool relative_ = false;
    bool own_ = false;
    bool changed_ = true;
    mutable bool unsorted_ = false;
    mutable bool hasGaps_ = false;  // the lists still contain removed children; only while emptying_
    bool emptying_ = false;
    bool updating_ = false;
    bool onScene_ = false;
    bool entered_ = false;  // onEnter() has been called, but not yet onExit()
    bool exiting_ = false;
    bool beingTakenOut_ = false;
    bool stripping_ = false;
};

}  // namespace engine
