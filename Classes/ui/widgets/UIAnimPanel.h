#pragma once

#include "battle/characters/AnimDelegate.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Layout.h"
#include "ui/UIPoint.h"

#include <string>
#include <string_view>

class AnimComponent;

/// A box that shows skeletons by name; no name means the first. Touches pass through it. Until a skeleton is loaded, nothing here does
/// anything.
class UIAnimPanel : public engine::Layout, public RemoveCall {
public:
    using PlaybackListener = engine::Callback<void(const std::string& animation, const engine::Playback&)>;
    using EventListener = engine::Callback<void(const std::string& name, const engine::SkeletonEvent&)>;

    static UIAnimPanel* create() { return engine::make<UIAnimPanel>(); }

    engine::Skeleton* loadAnimation(std::string_view folder, std::string_view name = {});  ///< centres it; null when the name is taken
    engine::Playback playAnimation(std::string_view animation, bool loop, std::string_view name = {});
    void stopAnimation(std::string_view name = {}, bool resetPose = false);  ///< hides it; here, no name means all
    void removeAnimation(std::string_view name);
    engine::Skeleton* getAnimation(std::string_view name = {}) const;

    void setAnimationAnchorPoint(engine::Vec2 anchor, engine::Vec2 position, std::string_view name = {});
    void setAnimationAnchorPoint(UIPoint::ePoint point, engine::Vec2 offset, engine::Vec2 pixels, std::string_view name = {});
    void setAnimationVisible(bool visible, std::string_view name = {});
    void setAnimationLocalZOrder(int order, std::string_view name = {});
    void setSkinAnimation(std::string_view skin, std::string_view name = {});
    void setBlackBackGround(int opacity) { setBackground(engine::Color::black, opacity); }

    // One listener of each kind per skeleton. Events named "sound" are played, not reported.
    void animStartCallback(std::string_view name, PlaybackListener listener);
    void animCompleteCallback(std::string_view name, PlaybackListener listener);
    void animEventCallback(std::string_view name, EventListener listener);
    void animStartCallback(PlaybackListener listener) { animStartCallback({}, std::move(listener)); }
    void animCompleteCallback(PlaybackListener listener) { animCompleteCallback({}, std::move(listener)); }
    void animEventCallback(EventListener listener) { animEventCallback({}, std::move(listener)); }

    void removeCall(engine::Component*) override { animations_ = nullptr; }

private:
    engine::Callback<void(const engine::Playback&)> reportTo(PlaybackListener listener);

    AnimComponent* animations_ = nullptr;
};
