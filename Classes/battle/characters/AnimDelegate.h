#pragma once

#include <string>

namespace engine {
class Component;
struct Playback;
struct SkeletonEvent;
}  // namespace engine

/// Hears from the skeletons of an AnimComponent; "name" is the one that the skeleton was loaded under.
class AnimDelegate {
public:
    virtual ~AnimDelegate() = default;
    virtual void completeListener(const std::string& name, const std::string& animation, const engine::Playback& playback) = 0;
    virtual void eventListener(const std::string& name, const std::string& eventName, const engine::SkeletonEvent& event) = 0;
};

/// Told once that an AnimComponent has left its node, so that it can forget it.
class RemoveCall {
public:
    virtual ~RemoveCall() = default;
    virtual void removeCall(engine::Component* sender) = 0;
};
