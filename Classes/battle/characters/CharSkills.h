#pragma once

#include "battle/characters/CharSkill.h"

#include <memory>

/// All skills of one character: one active skill, and its passives.
class CharSkills {
public:
    explicit CharSkills(CharPlay& owner) : owner_(owner) {}

    void setCharSkills(const std::vector<const CharSkill::Row*>& rows);  ///< those allowed by its grade; buttons stay linked
    void reset() { skills_.clear(); }
    CharSkill* getSkill(int id) const;
    CharSkill* getActiveSkill() const;  ///< may be null

    void timeUpdate(float seconds);
    void onPassiveSkill(Skill::ActiveType kind);
    void reloadAutoSkillState();  ///< after a change of the preference "auto.skill"

    // For the active skill.
    bool isAction();
    void onAnimEvent(const engine::SkeletonEvent& event);
    void endActiveSkill();

private:
    CharPlay& owner_;
    std::vector<std::unique_ptr<CharSkill>> skills_;
};
