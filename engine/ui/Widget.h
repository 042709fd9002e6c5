#pragma once

#include "engine/core/Callback.h"
#include "engine/graphics/Drawable.h"
#include "engine/scene/Touch.h"

#include <string_view>
#include <vector>

namespace engine {

/// Base of all widgets, which are nodes that take touches. Its switches (touch, swallowing, enabled, bright) don't affect the children.
class Widget : public Drawable {
public:
    enum class Phase { Began, Moved, Ended, Cancelled };

    static Widget* create() { return make<Widget>(); }
    bool init() override;

    virtual void setTouchEnabled(bool enabled);  ///< off by default for widgets that only show something
    bool isTouchEnabled() const { return touch_; }
    virtual void setSwallowTouches(bool swallow);  ///< on by default: if it takes a touch, no other widget gets it
    bool isSwallowTouches() const { return swallow_; }
    virtual void setEnabled(bool enabled);  ///< takes no touches when off
    bool isEnabled() const { return enabled_; }
    virtual void setBright(bool bright);  ///< looks disabled when off
    bool isBright() const { return bright_; }
    bool isPressed() const { return pressed_; }                      ///< whether a finger that it follows is over it
    void setDimsWhenPressed(bool dims) { dimsWhenPressed_ = dims; }  ///< like buttons; off by default

    // There is one listener of each kind; a new one replaces it.
    void onTouch(Callback<void(Widget*, Phase)> listener) { touchListener_ = std::move(listener); }
    void onClick(Callback<void(Widget*)> listener) { clickListener_ = std::move(listener); }
    Vec2 getTouchStart() const { return touchStart_; }  ///< where the finger came down, in world coordinates
    Vec2 getTouchPosition() const { return touchPosition_; }

    // Fingers are imprecise: touches up to this far beside a small widget count for it.
    void setTouchMargin(Vec2 margin) { touchMargin_ = margin; }
    bool isUnder(Vec2 worldPoint) const { return contains(worldPoint, touchMargin_); }

    virtual bool hitTest(Vec2 worldPoint);          ///< called for each new touch that isn't taken yet, inside or not
    virtual bool onTouchBegan(const Touch& touch);  ///< returns whether it follows the touch
    virtual void onTouchMoved(const Touch& touch);
    virtual void onTouchEnded(const Touch& touch);
    virtual void onTouchCancelled(const Touch& touch);
    virtual bool keepsFinger() const { return false; }  ///< if true, scroll views don't take the finger from it

    Widget* clone() const;  ///< copies its type, properties and child widgets, but not its listeners

    void onEnter() override;
    void onExit() override {}
    void drawTree(Renderer& renderer) override;

protected:
    virtual Widget* createClone() const { return Widget::create(); }  ///< an empty widget of the same type
    virtual void copyFrom(const Widget& other);
    virtual void showPressed(bool pressed) { setDimmed(pressed && dimsWhenPressed_); }  ///< the look under a finger
    void setDimmed(bool dimmed) { dimmed_ = dimmed; }                                   ///< slightly darker, including all children
    void report(Phase phase) { touchListener_(this, phase); }
    void click() { clickListener_(this); }

    /// Adds a part of the widget's own picture, which is behind all children. `place` is its position among these parts, from the back.
    void addLook(Node* part, std::size_t place = std::size_t(-1));

private:
    void switchTouches();
    void followTouches();
    void press(const Touch& touch, bool over);

    Hold<TouchListener> touches_;
    Callback<void(Widget*, Phase)> touchListener_;
    Callback<void(Widget*)> clickListener_;
    std::vector<Node*> look_;
    Vec2 touchStart_, touchPosition_;
    Vec2 touchMargin_;
    bool touch_ = false;
    bool swallow_ = true;
    bool enabled_ = true;
    bool bright_ = true;
    bool pressed_ = false;
    bool dimsWhenPressed_ = false;
    bool dimmed_ = false;
};

}  // namespace engine
