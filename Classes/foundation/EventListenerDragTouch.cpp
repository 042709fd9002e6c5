/*
 * Sorts touches into taps, scrolling and drags. begin() records the start and calls onPress, which
 * may start the timer; wait() then turns the touch into a drag, unless move() has already seen the
 * finger go more than 50 points from its start. During a drag the view's own touches are off, and
 * finish() turns them on again.
 */
#include "foundation/EventListenerDragTouch.h"

#include "engine/core/Clock.h"
#include "engine/ui/ScrollView.h"

#include <cmath>

using namespace engine;

namespace {

constexpr float kTick = 0.05f;              // seconds
constexpr std::int64_t kHold = 80'000'000;  // nanoseconds
constexpr float kMoved = 50;                // points
constexpr float kEdge = 50;

}  // namespace

bool EventListenerDragTouch::init()
{
    began = [this](const Touch& touch) {
        begin(touch.getPosition());
        return true;
    };
    moved = [this](const Touch& touch) { move(touch.getPosition()); };
    ended = [this](const Touch& touch) {
        position_ = touch.getPosition();
        // Worked out before finish(), which clears both flags.
        const bool isTap = !dragging_ && !moved_;
        finish();
        if (isTap) onTap(position_);
    };
    cancelled = [this](const Touch& touch) {
        finish();
        onCancel(touch.getPosition());
    };
    return TouchListener::init();
}

EventListenerDragTouch* EventListenerDragTouch::clone() const
{
    auto* copy = create();
    copy->onPress = onPress;
    copy->onDragStart = onDragStart;
    copy->onDragMove = onDragMove;
    copy->onTap = onTap;
    copy->onCancel = onCancel;
    return copy;
}

void EventListenerDragTouch::begin(Vec2 position)
{
    finish();  // a second finger ends the drag of the first, and the view gets its touches back
    start_ = position_ = position;
    onPress(position);
}

void EventListenerDragTouch::setTouchStartTimeNow(bool on)
{
    waiting_.stop();
    if (!on) return;
    waitingSince_ = Clock::now();
    waiting_.start(kTick, [this](float) { wait(); });
}

void EventListenerDragTouch::wait()
{
    // The hold must be longer than 0.08 s but is checked only every 0.05 s, so a drag starts at
    // about the second tick, after 0.1 s.
    if (Clock::now() - waitingSince_ <= kHold) return;
    waiting_.stop();
    dragging_ = true;
    letViewScroll(false);
    onDragStart();
}

void EventListenerDragTouch::move(Vec2 position)
{
    position_ = position;
    if (dragging_) {
        onDragMove(position);
    } else if (position.distance(start_) > kMoved) {
        moved_ = true;
        waiting_.stop();
    }
}

void EventListenerDragTouch::finish()
{
    waiting_.stop();
    // Only a drag has turned the view's touches off, so after a tap or a scroll the view is left
    // alone and can go on moving.
    if (dragging_) letViewScroll(true);
    dragging_ = moved_ = false;
}

void EventListenerDragTouch::letViewScroll(bool on)
{
    auto* view = scrollView_.get();
    if (!view) return;
    if (on) {
        autoScroll_ = AutoScroll::None;
        view->stopScrolling();
    }
    for (Widget* widget : {static_cast<Widget*>(view), static_cast<Widget*>(view->getInner())}) {
        widget->setTouchEnabled(on);
        widget->setSwallowTouches(false);
    }
}

bool EventListenerDragTouch::enabledTouchEvent() const
{
    const auto* view = scrollView_.get();
    return view && view->contains(position_);
}

bool EventListenerDragTouch::onAutoScrolling()
{
    auto* view = scrollView_.get();
    if (!view) return false;
    const float y = view->toLocal(position_).y;
    // With a height of 400, y from 350 to 450 gives ToTop, and y from -50 to 50 gives ToBottom. In
    // a view so low that the two ranges overlap, ToTop wins.
    if (std::abs(y - view->getContentSize().height) <= kEdge)
        autoScroll_ = AutoScroll::ToTop;
    else if (std::abs(y) <= kEdge)
        autoScroll_ = AutoScroll::ToBottom;
    else {
        autoScroll_ = AutoScroll::None;
        view->stopScrolling();
    }
    return autoScroll_ != AutoScroll::None;
}
