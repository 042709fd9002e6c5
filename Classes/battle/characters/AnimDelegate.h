#pragma once

#include <string>

namespace engine {
class Component;
struct Playback;
struct SkeletonEvent;
}  // namespace engine

/// Receives the events of an AnimComponent's skeletons; "name" is the one under which the skeleton was loaded.
class AnimDelegate {
public:
    virtual ~AnimDelegate() = default;
    virtual void completeListener(const std::string& name, const std::string& animation, const engine::Playback& playback) = 0;
    virtual void eventListener(const std::string& name, const std::string& eventName, const engine::SkeletonEvent& event) = 0;
};

/// Notified once when an AnimComponent has left its node, so it can forget it.
class RemoveCall {
public:
    virtual ~RemoveCall() = default;
    virtual void removeCall(engine::Component* sender) = 0;
};
