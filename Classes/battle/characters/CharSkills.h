#pragma once

#include "engine/core/Pending.h"

/// All skills of one character.
class CharSkills {
public:
    void reloadAutoSkillState() { PENDING("the skills"); }  ///< after a change of the preference "auto.skill"
};
