/*
 * Moves an animation's time from report to report and lays its values over a pose, blended with
 * the animations it replaced. run() stops at the next report, and passReport() must be called
 * before time can go on. With events the sequence is Event, then Complete, then Rewind if it
 * loops.
 */
#include "engine/skeleton/Track.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr std::size_t kMostBlended = 4;

/// Blends a pose towards another. Pictures change at once.
void approach(SkeletonData::Pose& pose, const SkeletonData::Pose& goal, float share, const SkeletonData& data)
{
    for (std::size_t place = 0; place < pose.size(); ++place) pose[place] = std::lerp(pose[place], goal[place], share);
    for (std::size_t slot = 0; slot < data.slots.size(); ++slot) {
        const std::size_t place = data.placeOf(slot, SkeletonData::Picture);
        pose[place] = goal[place];
    }
}

}  // namespace

void Track::blendFrom(const Track& replaced, float seconds)
{
    earlier_ = replaced.earlier_;
    // The replaced animation stands still from here on, with the share it had reached.
    earlier_.push_back({replaced.animation_, float(replaced.time_), replaced.getShare()});
    if (earlier_.size() > kMostBlended) earlier_.erase(earlier_.begin());
    // The lowest layer must count fully, even after the oldest one was removed, or the pose below
    // would show through.
    earlier_.front().share = 1;
    blendLength_ = seconds;
}

void Track::freeze()
{
    frozen_ = true;
    next_ = Report::None;
}

void Track::layOver(SkeletonData::Pose& pose, const SkeletonData& data) const
{
    if (!animation_) return;
    if (earlier_.empty()) return animation_->layOver(pose, float(time_));

    const SkeletonData::Pose below = pose;
    SkeletonData::Pose goal;
    const auto blendIn = [&](const Earlier& layer) {
        // Each layer starts from the untouched pose, so values without a curve blend towards that
        // and not towards another layer.
        goal = below;
        layer.animation->layOver(goal, layer.time);
        approach(pose, goal, layer.share, data);
    };
    std::ranges::for_each(earlier_, blendIn);
    blendIn({animation_, float(time_), getShare()});
}

double Track::getReportTime() const
{
    if (next_ == Report::Event) return getNextEvent().time;
    // With None or Rewind the report time is the current time, so run() doesn't move it.
    return next_ == Report::Complete ? animation_->length : time_;
}

double Track::getTimeToReport() const { return getReportTime() - time_; }

void Track::run(double time)
{
    time_ = std::min(time_ + time, getReportTime());
    // Counts on even when time_ stands, so a blend into a finished animation still ends.
    blended_ += time;
    if (blended_ >= blendLength_) earlier_.clear();
}

void Track::passReport()
{
    time_ = getReportTime();
    if (next_ == Report::Complete) {
        next_ = loop_ ? Report::Rewind : Report::None;
        return;
    }
    if (next_ == Report::Event) {
        ++event_;
    } else {
        // After a rewind, events start again from the first.
        time_ = 0;
        event_ = 0;
    }
    next_ = event_ < animation_->events.size() ? Report::Event : Report::Complete;
}

}  // namespace engine
