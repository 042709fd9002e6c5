#pragma once

#include "app/LanguageManager.h"
#include "app/Texts.h"
#include "hero/model/SkillData.h"
#include "stats/BTSManager.h"

/// What a skill does at a level, as a sentence.
inline std::string skillEffectText(const DB::Struct::Skill::SetData& skill, int level)
{
    const std::string rate = engine::format("%.2f", BTSManager::getBuffBuildupRate(&skill, level));
    return descriptText(skill.DetailsText_Up3, LanguageManager::getInstance()->gLanguage(rate, "."));
}
