/*
 * Follows one finger and settles its touch as a single gesture. While gesture_ is None, the time
 * in wait() and the distance in move() compete: the first to pass its threshold sets gesture_ and
 * shuts out the other. A touch that ends with None is a tap, and finish() resets the state for the
 * next one.
 */
#include "foundation/EventListenerGesture.h"

#include "engine/core/Clock.h"

#include <cmath>

using namespace engine;

bool EventListenerGesture::init()
{
    began = [this](const Touch& touch) { return begin(touch.getPosition()); };
    moved = [this](const Touch& touch) { move(touch.getPosition()); };
    ended = [this](const Touch& touch) {
        // Copied because finish() resets gesture_. Since finish() runs before the callbacks, they
        // find the listener ready for another touch.
        const auto gesture = gesture_;
        finish();
        if (gesture == Gesture::None) onGestureTap(touch.getPosition());
        if (gesture == Gesture::LongTap) onLongTapEnd(touch.getPosition());
    };
    cancelled = [this](const Touch&) { finish(); };
    return TouchListener::init();
}

EventListenerGesture* EventListenerGesture::clone() const
{
    auto* copy = create();
    copy->onGestureTap = onGestureTap;
    copy->onLongTap = onLongTap;
    copy->onLongTapEnd = onLongTapEnd;
    copy->onSwipe = onSwipe;
    copy->longTapSeconds_ = longTapSeconds_;
    copy->swipeDistance_ = swipeDistance_;
    return copy;
}

bool EventListenerGesture::begin(Vec2 position)
{
    if (active_) return false;
    active_ = true;
    start_ = position_ = position;
    startTime_ = Clock::now();
    waiting_.start(0.05f, [this](float) { wait(); });
    return true;
}

void EventListenerGesture::wait()
{
    if (double(Clock::now() - startTime_) / 1e9 <= longTapSeconds_) return;
    waiting_.stop();
    gesture_ = Gesture::LongTap;
    onLongTap(position_);
}

void EventListenerGesture::move(Vec2 position)
{
    if (gesture_ != Gesture::None) return;
    position_ = position;
    const auto way = position - start_;
    // Fractions are cut off before comparing: with the default distance of 10, a way of 10.9 isn't
    // a swipe yet, but 11 is.
    const float across = std::trunc(std::abs(way.x));
    const float up = std::trunc(std::abs(way.y));
    if (std::max(across, up) <= swipeDistance_) return;

    waiting_.stop();
    gesture_ = Gesture::Swipe;
    // A tie counts as horizontal: (12, 12) gives RIGHT.
    if (across < up)
        onSwipe(way.y >= 0 ? SwipeDirection::UP : SwipeDirection::DOWN);
    else
        onSwipe(way.x >= 0 ? SwipeDirection::RIGHT : SwipeDirection::LEFT);
}

void EventListenerGesture::finish()
{
    waiting_.stop();
    gesture_ = Gesture::None;
    active_ = false;
}
