#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"
#include "engine/scene/Timing.h"
#include "engine/scene/Touch.h"

namespace engine {
class ScrollView;
}

/// Taps and drags inside a scroll view: the finger first scrolls, and starts to drag once it has rested for a moment.
class EventListenerDragTouch : public engine::TouchListener {
public:
    enum class AutoScroll { None, ToTop, ToBottom };

    static EventListenerDragTouch* create() { return engine::make<EventListenerDragTouch>(); }
    bool init();
    EventListenerDragTouch* clone() const;  ///< with the same callbacks, but without a scroll view

    engine::Callback<void(engine::Vec2)> onPress;  ///< may call setTouchStartTimeNow(true) if a drag can start there
    engine::Callback<void()> onDragStart;
    engine::Callback<void(engine::Vec2)> onDragMove;
    engine::Callback<void(engine::Vec2)> onTap;
    engine::Callback<void(engine::Vec2)> onCancel;

    void setScrollView(engine::ScrollView* view) { scrollView_ = engine::Weak<engine::ScrollView>(view); }
    void setTouchStartTimeNow(bool on);  ///< starts waiting for the drag, or stops
    bool enabledTouchEvent() const;      ///< whether the finger is inside the scroll view
    bool onAutoScrolling();              ///< whether the finger is at an edge where the view should scroll on
    AutoScroll getAutoScroll() const { return autoScroll_; }

private:
    void begin(engine::Vec2 position);
    void wait();
    void move(engine::Vec2 position);
    void finish();
    void letViewScroll(bool on);

    engine::Weak<engine::ScrollView> scrollView_;
    engine::Timer waiting_;
    std::int64_t waitingSince_ = 0;
    engine::Vec2 start_, position_;
    bool dragging_ = false;
    bool moved_ = false;  ///< the finger is scrolling, so it can no longer drag or tap
    AutoScroll autoScroll_ = AutoScroll::None;
};
