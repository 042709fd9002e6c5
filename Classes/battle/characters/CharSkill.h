#pragma once

#include "battle/characters/SkillDelegate.h"
#include "engine/core/Object.h"
#include "foundation/ObjectTypes.h"
#include "hero/model/SkillData.h"

class CharObject;
class CharPlay;
namespace engine {
class Skeleton;
struct SkeletonEvent;
}  // namespace engine

/// One skill of one character. It takes effect with the "damage" events of an animation:
/// the character's for the active skill, or for a passive that of the passive's own skeleton.
class CharSkill : public SkillDelegate {
public:
    using Row = DB::Struct::Skill::SetData;

    CharSkill(CharPlay& owner, const Row& row, int level);  ///< the row must have its info; the level is only for opponents
    ~CharSkill() override;

    int getId() const { return id_; }
    const Row* getData() const { return &row_; }
    Skill::ActiveType getActiveType() const { return kind_; }
    float getCoolTime() const { return coolTime_; }  ///< in seconds, as of its last use

    void timeUpdate(float seconds) override;
    bool isAction();  ///< reports that it is ready, and starts it if auto is on
    void directUseSkill() override;
    void onPassiveSkill(Skill::ActiveType kind);
    void onAnimEvent(const engine::SkeletonEvent& event);
    void endActiveSkill() { inUse_ = false; }

    void reloadAutoSkillState();

private:
    using Targets = std::vector<engine::Weak<CharObject>>;

    int getLevel() const;
    void setCoolTime();
    void createAnimation();
    void onActiveSkill();
    void onCooltime();
    void reloadTargets();
    bool applyEffect(float factor);
    void dealDirectDamage(const Targets& targets, float rate);
    void onBuffStat();

    CharPlay& play_;
    CharObject& owner_;
    const Row& row_;
    int id_;
    int containerId_ = 0;  // of the buff that it has applied
    int level_;
    Skill::ActiveType kind_;

    bool auto_ = true;
    bool inUse_ = false;
    bool cooling_ = false;
    float elapsed_ = 1e8f;
    float coolTime_ = 0;
    engine::Hold<engine::Skeleton> animation_;
    Targets targets_;
    IdentityType targetSide_ = IdentityType::None;
};
