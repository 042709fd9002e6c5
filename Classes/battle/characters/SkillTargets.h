#pragma once

#include <vector>

class CharObject;

namespace Skill {

/// The targets of a skill or its buff, with the numbers from the tables.
enum class Target : int {
    Current = 1,
    AllFoes = 3,
    Random = 4,
    Self = 5,
    Allies = 6,
    FireAllies = 7,  ///< followed by water and nature
    NatureAllies = 9,
    StrongestFoe = 10,
    StrongestAlly = 11,
    FirstLine = 12,  ///< up to LastLine, the numbers of HVType
    LastLine = 17,
    TargetsRow = 18,
    TankerAllies = 27,  ///< followed by melee and ranger
    RangerAllies = 29,
};

std::vector<CharObject*> findEffectTargets(Target rule, CharObject& owner, CharObject* currentTarget);
std::vector<CharObject*> findBuffTargets(Target rule, CharObject& owner);  ///< Random and the lines mean allies here

}  // namespace Skill
