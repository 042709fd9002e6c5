#pragma once

#include "engine/core/Callback.h"
#include "engine/graphics/Drawable.h"
#include "engine/scene/Touch.h"

#include <string_view>
#include <vector>

namespace engine {

/// A node that takes touches; base of all widgets. Its switches (touch, swallowing, enabled, bright) never reach the children.
class Widget : public Drawable {
public:
    enum class Phase { Began, Moved, Ended, Cancelled };

    static Widget* create() { return make<Widget>(); }
    bool init() override;

    virtual void setTouchEnabled(bool enabled);  ///< off at first for whatever only shows something
    bool isTouchEnabled() const { return touch_; }
    virtual void setSwallowTouches(bool swallow);  ///< on at first: a taken touch ends the search
    bool isSwallowTouches() const { return swallow_; }
    virtual void setEnabled(bool enabled);  ///< off: no touches
    bool isEnabled() const { return enabled_; }
    virtual void setBright(bool bright);  ///< off: the disabled look
    bool isBright() const { return bright_; }
    bool isPressed() const { return pressed_; }                      ///< a finger that it follows is over it
    void setDimsWhenPressed(bool dims) { dimsWhenPressed_ = dims; }  ///< as buttons do; off at first

    // One listener of each kind; a new one replaces it.
    void onTouch(Callback<void(Widget*, Phase)> listener) { touchListener_ = std::move(listener); }
    void onClick(Callback<void(Widget*)> listener) { clickListener_ = std::move(listener); }
    Vec2 getTouchStart() const { return touchStart_; }  ///< of the finger, in the world
    Vec2 getTouchPosition() const { return touchPosition_; }

    // A finger is wider than what it means: one that comes down so much beside a small widget counts as on it.
    void setTouchMargin(Vec2 margin) { touchMargin_ = margin; }
    bool isUnder(Vec2 worldPoint) const { return contains(worldPoint, touchMargin_); }

    virtual bool hitTest(Vec2 worldPoint);          ///< called for each new touch that comes by, inside or not
    virtual bool onTouchBegan(const Touch& touch);  ///< whether it follows the touch
    virtual void onTouchMoved(const Touch& touch);
    virtual void onTouchEnded(const Touch& touch);
    virtual void onTouchCancelled(const Touch& touch);
    virtual bool keepsFinger() const { return false; }  ///< no scrolling view takes the finger from it

    Widget* clone() const;  ///< what is seen: kind, properties and child widgets; no listeners

    void onEnter() override;
    void onExit() override {}
    void drawTree(Renderer& renderer) override;

protected:
    virtual Widget* createClone() const { return Widget::create(); }  ///< an empty one of its kind
    virtual void copyFrom(const Widget& other);
    virtual void showPressed(bool pressed) { setDimmed(pressed && dimsWhenPressed_); }  ///< the look under a finger
    void setDimmed(bool dimmed) { dimmed_ = dimmed; }                                   ///< a little darker, with all children
    void report(Phase phase) { touchListener_(this, phase); }
    void click() { clickListener_(this); }

    /// What its own picture is made of lies behind all children; each part in front of those before its place.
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
