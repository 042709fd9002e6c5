#pragma once

#include "engine/core/Callback.h"
#include "engine/graphics/Drawable.h"
#include "engine/skeleton/SkeletonData.h"

#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// What plays. False when nothing was started: then no report will come.
struct Playback {
    std::string animation;
    int track = 0;
    bool loop = false;
    float length = 0;  ///< in seconds
    bool started = false;

    explicit operator bool() const { return started; }
};

/// Where a bone is, in the figure's coordinates, and the bone's own scale.
struct BonePose {
    float x = 0;
    float y = 0;
    float rotation = 0;  ///< degrees counter-clockwise
    float scaleX = 0;
    float scaleY = 0;
};

/// A node that shows and plays one figure. The figure's origin stands at the node's position.
class Skeleton : public Drawable {
public:
    static Skeleton* create(std::string_view folder);  ///< null for an empty, missing or damaged folder
    bool init(std::string_view folder);

    Playback play(std::string_view animation, bool loop, int track = 0);  ///< an empty name means the first in the file
    void clearTracks();                                                   ///< the pose stays until the next play() or toRestPose()
    void toRestPose();
    void pause();
    void resume();
    void advance(float seconds);     ///< by hand, like a frame would; reports within the call
    void setTimeScale(float scale);  ///< kept within 0 to 1000
    float getTimeScale() const;
    void setBlend(std::string_view from, std::string_view to, float seconds);
    using Drawable::setBlend;

    // Reports come in the frame's skeleton step or within advance(), never inside play(). A handler may do anything.
    void onStart(Callback<void(const Playback&)> listener);
    void onComplete(Callback<void(const Playback&)> listener);
    void onEvent(Callback<void(const SkeletonEvent&)> listener);

    BonePose getBone(std::string_view name) const;  ///< right at any moment; all 0 for an unknown name
    bool hasBone(std::string_view name) const;
    float getSlotOpacity(std::string_view name) const;       ///< 0 to 1, before the node's own; 0 for an unknown one
    void setBoneScaleX(std::string_view name, float scale);  ///< holds over all animations
    void setSkin(std::string_view name);                     ///< an unknown name changes nothing
    Size getDeclaredSize() const;
    const SkeletonData& getData() const;   ///< names of animations, in the file's order
    Rect getBoundingBox() const override;  ///< of what the present pose draws, in the parent's space
    Rect drawnBox() const override;
    void draw(Renderer& renderer) override;
    void onEnter() override;
    void onExit() override;

    static void advanceAll(float seconds, float spent);

    Skeleton();

protected:
    ~Skeleton() override;

private:
    struct Player;
    std::unique_ptr<Player> player_;
};

}  // namespace engine
