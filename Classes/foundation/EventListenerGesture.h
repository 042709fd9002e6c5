#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"
#include "engine/scene/Timing.h"
#include "engine/scene/Touch.h"

/// Tells taps, long taps and swipes apart, for one finger at a time. Each touch counts as only one of them.
class EventListenerGesture : public engine::TouchListener {
public:
    enum class SwipeDirection { UP = 1, DOWN, LEFT, RIGHT };

    static EventListenerGesture* create() { return engine::make<EventListenerGesture>(); }
    bool init();
    EventListenerGesture* clone() const;  ///< with the same callbacks and thresholds

    engine::Callback<void(engine::Vec2)> onGestureTap;
    engine::Callback<void(engine::Vec2)> onLongTap;  ///< while the finger is still resting
    engine::Callback<void(engine::Vec2)> onLongTapEnd;
    engine::Callback<void(SwipeDirection)> onSwipe;  ///< while the finger is still moving

    // Values that aren't above 0 are ignored.
    void setLongTapThreshouldSeconds(float seconds)
    {
        if (seconds > 0) longTapSeconds_ = seconds;
    }
    void setSwipeThreshouldDistance(float distance)
    {
        if (distance > 0) swipeDistance_ = distance;
    }

private:
    enum class Gesture { None, LongTap, Swipe };

    bool begin(engine::Vec2 position);
    void wait();
    void move(engine::Vec2 position);
    void finish();

    engine::Timer waiting_;
    std::int64_t startTime_ = 0;
    engine::Vec2 start_, position_;
    float longTapSeconds_ = 0.1f;
    float swipeDistance_ = 10;
    Gesture gesture_ = Gesture::None;
    bool active_ = false;
};
