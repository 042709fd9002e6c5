/*
 * Turns time into steps or progress, and keeps an action's state from start to end. An action is
 * taken, begun and finished, in this order; finish() frees it for another run. In TimedAction,
 * step() and a composition's seek() meet in one function, which calls update().
 */
#include "engine/action/Action.h"

#include "engine/core/Log.h"

#include <algorithm>
#include <limits>

namespace engine {

namespace {

// Tolerates rounding errors, so that frames that add up to a duration reach it.
constexpr double kSlack = 1e-6;

}  // namespace

double Action::getLength() const { return std::numeric_limits<double>::infinity(); }

// Time that runs backwards gives a step of 0: after 2, a seek to 1.5 steps by 0, and one to 2 by
// 0.5.
std::optional<double> Action::seek(double time, End)
{
    step(float(std::max(0.0, time - std::exchange(reached_, time))));
    return {};
}

Action* Action::take()
{
    Action* free = taken_ ? clone() : this;
    if (free) {
        free->taken_ = true;
    } else {
        log::warn("%s is already running and can't be cloned", typeName());
    }
    return free;
}

void Action::begin(Node* target)
{
    running_ = true;
    reached_ = 0;
    startWithTarget(target);
}

void Action::finish()
{
    taken_ = false;
    // stop() follows only a begin(), and just once; the raised count tells a seek() in progress
    // about it.
    if (!std::exchange(running_, false)) return;
    ++stops_;
    stop();
}

bool TimedAction::init(float duration)
{
    duration_ = duration > 0 ? duration : 0;
    return true;
}

void TimedAction::startWithTarget(Node* target)
{
    Action::startWithTarget(target);
    elapsed_ = 0;
    begun_ = false;
}

void TimedAction::step(float seconds) { seek(elapsed_ + seconds, End::InTime); }

bool TimedAction::isDone() const { return begun_ && isOver(elapsed_, End::InTime); }

bool TimedAction::isOver(double time, End end) const
{
    return end == End::Now || duration_ == 0 || (end == End::InTime && time + kSlack >= duration_);
}

std::optional<double> TimedAction::seek(double time, End end)
{
    const bool over = isOver(time, end);
    const float progress = over ? 1 : std::abs(time) < kSlack ? 0 : float(time / duration_);
    // A first seek to 0.5 of 2 seconds calls update(0), then update(0.25). With a duration of 0
    // there is only update(1).
    if (!std::exchange(begun_, true) && progress != 0 && duration_ > 0) {
        const unsigned stops = stops_;
        update(0);
        if (stops != stops_) return {};
    }
    elapsed_ = time;
    update(progress);
    return over ? std::optional(duration_) : std::nullopt;
}

}  // namespace engine
