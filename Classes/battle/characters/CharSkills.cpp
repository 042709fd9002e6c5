#include "battle/characters/CharSkills.h"

#include "battle/characters/CharPlay.h"
#include "engine/core/Format.h"
#include "foundation/VMHelper.h"
#include "hero/model/SkillData.h"

#include <algorithm>

void CharSkills::setCharSkills(const std::vector<const CharSkill::Row*>& rows)
{
    std::map<int, std::vector<SkillDelegate*>> buttons;
    for (const auto& skill : skills_) buttons[skill->getId()] = skill->getSkillDelegates();
    reset();

    const CharInfoData& info = owner_.getCharOwner()->getInfoData();
    for (const CharSkill::Row* row : rows) {
        if (!row->Info || row->ReqGrade > info.grade || getSkill(row->Id)) continue;
        const int level = VMHelper::getInt(info.extraValues, engine::toText(row->SlotNum + 1), 0);
        const auto& skill = skills_.emplace_back(std::make_unique<CharSkill>(owner_, *row, level));
        for (SkillDelegate* button : buttons[row->Id]) {
            skill->setSkillDelegate(button);
            button->changeState(false);
        }
    }
}

CharSkill* CharSkills::getSkill(int id) const
{
    const auto found = std::ranges::find(skills_, id, &CharSkill::getId);
    return found == skills_.end() ? nullptr : found->get();
}

CharSkill* CharSkills::getActiveSkill() const
{
    const auto found = std::ranges::find(skills_, Skill::ActiveType::Active, &CharSkill::getActiveType);
    return found == skills_.end() ? nullptr : found->get();
}

void CharSkills::timeUpdate(float seconds)
{
    for (const auto& skill : skills_) skill->timeUpdate(seconds);
}

void CharSkills::onPassiveSkill(Skill::ActiveType kind)
{
    for (const auto& skill : skills_) skill->onPassiveSkill(kind);
}

void CharSkills::reloadAutoSkillState()
{
    for (const auto& skill : skills_) skill->reloadAutoSkillState();
}

bool CharSkills::isAction()
{
    CharSkill* skill = getActiveSkill();
    return skill && skill->isAction();
}

void CharSkills::onAnimEvent(const engine::SkeletonEvent& event)
{
    if (CharSkill* skill = getActiveSkill()) skill->onAnimEvent(event);
}

void CharSkills::endActiveSkill()
{
    if (CharSkill* skill = getActiveSkill()) skill->endActiveSkill();
}
