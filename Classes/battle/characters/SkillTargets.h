#pragma once

#include <vector>

class CharObject;

namespace Skill {

/// Whom a skill or its buff reaches, as the tables number it.
enum class Target : int {
    Current = 1,
    AllFoes = 3,
    Random = 4,
    Self = 5,
    Allies = 6,
    FireAllies = 7,  ///< then water and nature
    NatureAllies = 9,
    StrongestFoe = 10,
    StrongestAlly = 11,
    FirstLine = 12,  ///< the numbers of HVType
    LastLine = 17,
    TargetsRow = 18,
    TankerAllies = 27,  ///< then melee and ranger
    RangerAllies = 29,
};

std::vector<CharObject*> findEffectTargets(Target rule, CharObject& owner, CharObject* currentTarget);
std::vector<CharObject*> findBuffTargets(Target rule, CharObject& owner);  ///< here a random one and the lines are allies

}  // namespace Skill
