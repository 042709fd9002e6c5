/*
 * Turns an action's progress into elapsed seconds and walks through the clip's frames to find the
 * one to show. The clip is shared with clones, and its frames are read afresh at each update.
 */
#include "engine/action/FrameAction.h"

#include "engine/graphics/Sprite.h"

namespace engine {

void FrameClip::add(std::string_view picture, float seconds) { add(Pictures::find(picture), seconds); }

void FrameClip::add(Picture* picture, float seconds) { frames_.push_back({picture, seconds > 0 ? seconds : 0}); }

float FrameClip::getDuration() const
{
    double duration = 0;
    for (const Frame& frame : frames_) duration += frame.seconds;
    return float(duration);
}

bool FrameAction::init(FrameClip* clip)
{
    clip_ = clip;
    return clip && TimedAction::init(clip->getDuration());
}

void FrameAction::update(float progress)
{
    const auto& frames = clip_->getFrames();
    if (frames.empty()) return;
    // The extra microsecond makes up for rounding at a boundary: with two frames of 0.5 seconds,
    // progress 0.5 shows the second.
    double left = double(progress) * getDuration() + 1e-6;
    std::size_t shown = 0;
    while (shown + 1 < frames.size() && left >= frames[shown].seconds) left -= frames[shown++].seconds;
    frame_ = int(shown);

    auto* sprite = dynamic_cast<Sprite*>(target_);
    if (sprite && sprite->getPicture() != frames[shown].picture) sprite->setPicture(frames[shown].picture.get());
}

Action* FrameAction::clone() const { return create(clip_); }

}  // namespace engine
