#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Node.h"
#include "engine/scene/Touch.h"

#include <string_view>

namespace engine {

/// A node that takes touches; base of all widgets. Its switches (touch, swallowing, enabled, bright) never reach the children.
class Widget : public Node {
public:
    enum class Phase { Began, Moved, Ended, Cancelled };

    static Widget* create() { return make<Widget>(); }
    bool init() override;

    virtual void setTouchEnabled(bool enabled);
    bool isTouchEnabled() const;
    virtual void setSwallowTouches(bool swallow);         ///< on at first: a taken touch ends the search
    bool isSwallowTouches() const;
    virtual void setEnabled(bool enabled);                ///< off: no touches
    bool isEnabled() const { return enabled_; }
    virtual void setBright(bool bright);                  ///< off: the disabled look
    bool isBright() const { return bright_; }
    bool isPressed() const { return pressed_; }           ///< a finger that it follows is over it

    void onTouch(Callback<void(Widget*, Phase)> listener);   ///< one listener; a new one replaces it
    void onClick(Callback<void(Widget*)> listener);
    Vec2 getTouchStart() const { return touchStart_; }       ///< of the finger, in the world
    Vec2 getTouchPosition() const { return touchPosition_; }

    virtual bool hitTest(Vec2 worldPoint);
    virtual bool onTouchBegan(const Touch& touch);        ///< whether it follows the touch
    virtual void onTouchMoved(const Touch& touch);
    virtual void onTouchEnded(const Touch& touch);
    virtual void onTouchCancelled(const Touch& touch);

    Widget* clone() const;                                ///< what is seen: kind, properties and child widgets; no listeners

protected:
    virtual Widget* createClone() const { return Widget::create(); }   ///< an empty one of its kind
    virtual void copyFrom(const Widget& other);
    virtual void showPressed(bool pressed) { (void)pressed; }          ///< the look under a finger
    void report(Phase phase);
    void click();

private:
    Hold<TouchListener> touches_;
    Callback<void(Widget*, Phase)> touchListener_;
    Callback<void(Widget*)> clickListener_;
    Vec2 touchStart_, touchPosition_;
    bool enabled_ = true;
    bool bright_ = true;
    bool pressed_ = false;
};

}  // namespace engine
