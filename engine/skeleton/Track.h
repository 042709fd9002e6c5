#pragma once

#include "engine/skeleton/SkeletonData.h"

#include <vector>

namespace engine {

/// An animation that is playing on a skeleton: its time, the next report, and the animations from which it is blended.
class Track {
public:
    enum class Report { Start, Event, Complete, Rewind, None };  ///< in the order of one pass; Rewind isn't reported to listeners

    Track() = default;
    Track(const SkeletonData::Animation& animation, bool loop) : animation_(&animation), loop_(loop), next_(Report::Start) {}

    void blendFrom(const Track& replaced, float seconds);
    void freeze();  ///< keeps the current pose, and reports nothing more

    const SkeletonData::Animation* getAnimation() const { return animation_; }  ///< null if the track is empty
    bool isLooping() const { return loop_; }
    bool isFrozen() const { return frozen_; }
    bool isMoving() const { return !frozen_ && (next_ != Report::None || !earlier_.empty()); }
    void layOver(SkeletonData::Pose& pose, const SkeletonData& data) const;

    // Times are relative to the animation.
    Report getNextReport() const { return next_; }
    const SkeletonEvent& getNextEvent() const { return animation_->events[event_]; }
    double getTimeToReport() const;
    void run(double time);  ///< never past the next report
    void passReport();

private:
    /// An animation that was replaced, its time, and how far it had been blended in.
    struct Earlier {
        const SkeletonData::Animation* animation;
        float time;
        float share;
    };

    float getShare() const { return earlier_.empty() ? 1 : float(blended_ / blendLength_); }
    double getReportTime() const;

    const SkeletonData::Animation* animation_ = nullptr;
    bool loop_ = false;
    bool frozen_ = false;
    Report next_ = Report::None;
    std::size_t event_ = 0;
    double time_ = 0;
    std::vector<Earlier> earlier_;  ///< the oldest first
    double blended_ = 0;
    double blendLength_ = 0;
};

}  // namespace engine
