#pragma once

#include "engine/skeleton/SkeletonData.h"

#include <vector>

namespace engine {

/// One animation as it plays on a skeleton: its time, the report that comes next, and what it is blended from.
class Track {
public:
    enum class Report { Start, Event, Complete, Rewind, None };  ///< in the order of one pass; nobody hears of Rewind

    Track() = default;
    Track(const SkeletonData::Animation& animation, bool loop) : animation_(&animation), loop_(loop), next_(Report::Start) {}

    void blendFrom(const Track& replaced, float seconds);
    void freeze();  ///< stays in the pose as it is, and reports nothing more

    const SkeletonData::Animation* getAnimation() const { return animation_; }  ///< null for an empty track
    bool isLooping() const { return loop_; }
    bool isFrozen() const { return frozen_; }
    bool isMoving() const { return !frozen_ && (next_ != Report::None || !earlier_.empty()); }
    void layOver(SkeletonData::Pose& pose, const SkeletonData& data) const;

    // Times here are the animation's own.
    Report getNextReport() const { return next_; }
    const SkeletonEvent& getNextEvent() const { return animation_->events[event_]; }
    double getTimeToReport() const;
    void run(double time);  ///< never past the next report
    void passReport();

private:
    /// An animation that was replaced, where it stood, and how far it had itself been blended in.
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
