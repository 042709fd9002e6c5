#pragma once

#include "engine/action/Action.h"
#include "engine/graphics/Pictures.h"

#include <string>
#include <vector>

namespace engine {

/// Pictures, each with a duration.
class FrameClip : public Object {
public:
    static FrameClip* create() { return make<FrameClip>(); }
    bool init() { return true; }

    void add(std::string_view picture, float seconds);
    void add(Picture* picture, float seconds);

    struct Frame {
        Hold<Picture> picture;
        float seconds;
    };
    const std::vector<Frame>& getFrames() const { return frames_; }
    float getDuration() const;

private:
    std::vector<Frame> frames_;
};

/// Shows the pictures of a clip on a sprite, each for its duration. The last one stays.
class FrameAction : public TimedAction {
public:
    static FrameAction* create(FrameClip* clip) { return make<FrameAction>(clip); }
    bool init(FrameClip* clip);

    void update(float progress) override;
    Action* clone() const override;

    int getFrame() const { return frame_; }
    void setFrame(int frame) { frame_ = frame; }

private:
    Hold<FrameClip> clip_;
    int frame_ = 0;
};

}  // namespace engine
