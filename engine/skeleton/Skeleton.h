#pragma once

#include "engine/core/Callback.h"
#include "engine/graphics/Drawable.h"
#include "engine/skeleton/SkeletonData.h"

#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// What is playing. False if nothing was started; then there will be no reports.
struct Playback {
    std::string animation;
    int track = 0;
    bool loop = false;
    float length = 0;  ///< in seconds
    bool started = false;

    explicit operator bool() const { return started; }
};

/// The position of a bone in the figure's coordinates, and the bone's own scale.
struct BonePose {
    float x = 0;
    float y = 0;
    float rotation = 0;  ///< degrees counter-clockwise
    float scaleX = 0;
    float scaleY = 0;
};

/// A node that shows and animates a figure. The figure's origin is at the node's position.
class Skeleton : public Drawable {
public:
    static Skeleton* create(std::string_view folder);  ///< null if the folder is empty, missing or damaged
    bool init(std::string_view folder);

    Playback play(std::string_view animation, bool loop, int track = 0);  ///< an empty name means the first one in the file
    void clearTracks();                                                   ///< the pose stays until the next play() or toRestPose()
    void toRestPose();
    void pause();
    void resume();
    void advance(float seconds);     ///< by hand, like a frame; reports come during the call
    void setTimeScale(float scale);  ///< limited to 0 to 1000
    float getTimeScale() const;
    void setBlend(std::string_view from, std::string_view to, float seconds);
    using Drawable::setBlend;

    // Reports come in the frame's skeleton step or during advance(), never during play(). A handler may do anything.
    void onStart(Callback<void(const Playback&)> listener);
    void onComplete(Callback<void(const Playback&)> listener);
    void onEvent(Callback<void(const SkeletonEvent&)> listener);

    BonePose getBone(std::string_view name) const;  ///< always up to date; all 0 if the name is unknown
    bool hasBone(std::string_view name) const;
    float getSlotOpacity(std::string_view name) const;       ///< 0 to 1, without the node's own; 0 if the name is unknown
    void setBoneScaleX(std::string_view name, float scale);  ///< overrides all animations
    void setSkin(std::string_view name);                     ///< unknown names are ignored
    Size getDeclaredSize() const;
    const SkeletonData& getData() const;   ///< has the names of animations, in the file's order
    Rect getBoundingBox() const override;  ///< around everything that the current pose draws, in the parent's coordinates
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
