#pragma once

#include "battle/characters/CharBaseComponent.h"
#include "battle/characters/CharMotion.h"

/// A character's current action. Passes accepted actions to the figure, and the figure's events to the behaviour.
class CharAction : public CharBaseComponent, public AnimDelegate2 {
public:
    void playAction(CharCode code);  ///< the dead only accept Spawn, Home, Init and Regen
    CharCode getPlayAction() const { return action_; }
    void reset() { action_ = CharCode::Init; }

    void completeListener(const std::string& skeleton, const std::string& animation, const engine::Playback& playback) override;
    void eventListener(const std::string& skeleton, const std::string& name, const engine::SkeletonEvent& event) override;

private:
    void begin(CharCode code);

    CharCode action_ = CharCode::Init;
};
