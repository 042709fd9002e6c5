#pragma once

#include "battle/characters/CharBaseComponent.h"
#include "battle/characters/StateStack.h"
#include "engine/skeleton/Skeleton.h"

#include <array>

/// Receives the events of a character's figure.
class AnimDelegate2 {
public:
    virtual ~AnimDelegate2() = default;
    virtual void completeListener(const std::string& skeleton, const std::string& animation, const engine::Playback& playback) = 0;
    virtual void eventListener(const std::string& skeleton, const std::string& name, const engine::SkeletonEvent& event) = 0;
};

/// A character's figure and the effects attached to it. Without a figure nothing plays, and every bone is at the origin.
class CharMotion : public CharBaseComponent {
public:
    void setMotion(std::string_view folder, std::string_view skin = {});
    void setSkin(std::string_view skin);
    void setGray(bool gray);
    void setAnimDelegate(AnimDelegate2* delegate) { delegate_ = delegate; }

    void playMotion(CharCode code) { states_.set({code}); }
    CharCode getPlayMotion() const { return motion_; }
    void reset();        ///< removes the figure and its effects
    void followBones();  ///< moves the effects along with the figure's leaps

    engine::Skeleton* getTestAnimation() const { return figure_; }
    engine::Vec2 getBonePoint(std::string_view bone) const;
    engine::Size getBoneArea(std::string_view bone) const;
    engine::Vec2 getHpBarPoint() const { return getBonePoint("hp_bar"); }

    bool init() override;

private:
    enum Effect { Smoke, Tombstone, Invulnerable, Angelic, Barrier, kEffects };

    void initializeAnimMix();
    void completed(const engine::Playback& playback);
    void play(CharCode motion, std::string_view animation, bool loop);
    void playLoop(CharCode motion, std::string_view animation);
    void playTombStone(bool show);
    void playHoly(Effect effect);
    void showEffect(Effect effect);
    void hideEffect(Effect effect);
    engine::Skeleton* createEffect(Effect effect);
    engine::Vec2 placeOf(Effect effect) const;
    float getTimeScale() const;

    fsm::stack states_;
    CharCode motion_ = CharCode::Init;
    engine::Hold<engine::Skeleton> figure_;
    std::array<engine::Hold<engine::Skeleton>, kEffects> effects_;
    engine::Weak<AnimDelegate2> delegate_;
};
