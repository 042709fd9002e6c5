#pragma once

#include "hero/model/SkillData.h"
#include "menu/MenuContentInterface.h"

#include <array>

class SlotHeroAttribute;
class StatSlot;

/// The first tab of a hero's screen: the effect of its active skill at the current level, and its five attributes.
class BMHeroSkill : public MenuContentInterface {
public:
    static BMHeroSkill* create() { return engine::make<BMHeroSkill>(); }
    bool init() override;
    void setData(const engine::Payload&) override;

private:
    using Skill = DB::Struct::Skill::SetData;

    void createSkillInfo();
    void createSkillStat();
    void createAttribute();
    void setSkillInfo(const Skill& skill);
    void setSkillStat(const Skill& skill);
    void arrangeStatRows();

    CustomUI* badge_ = nullptr;
    // Rows that don't apply are hidden, and the others move up.
    StatSlot* effectRow_ = nullptr;
    StatSlot* coolTimeRow_ = nullptr;
    StatSlot* buffRow_ = nullptr;
    std::array<SlotHeroAttribute*, 5> attributes_{};
};
