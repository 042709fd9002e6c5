#pragma once

#include "battle/characters/CharAttack.h"
#include "battle/characters/CharBaseComponent.h"
#include "battle/characters/CharSkills.h"

/// A character's behaviour in every frame: keeps a target, uses its skill, attacks, or walks until it can.
class CharPlay : public CharBaseComponent {
public:
    void timeUpdate(float seconds);  ///< of play time

    void onPlayAction(CharCode code);  ///< an attack or a skill begins
    void onAnimEvent(const engine::SkeletonEvent& event, CharCode code);
    void endPlayAction(CharCode code);

    void reloadSkills();
    void resetFormation();
    void resetFormationForBossBattle();
    void reset();

    CharObject* getTarget() const { return target_.get(); }
    void setTarget(CharObject* target) { target_ = target; }  ///< kept while it is alive on the other side
    CharAttack* getClassAttack() { return &attack_; }
    CharSkills* getClassSkills() { return &skills_; }
    void setInitPoint(engine::Vec2 point) { initPoint_ = point; }

    void onRemove() override { reset(); }

private:
    static constexpr float kFirstActionDelay = 0.1f;

    CharObject* findTarget();
    void walk(const CharObject& target, float seconds);

    CharAttack attack_{*this};
    CharSkills skills_{*this};
    engine::Weak<CharObject> target_;
    engine::Vec2 initPoint_;
    float firstActionDelay_ = kFirstActionDelay;
};
