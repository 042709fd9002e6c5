#pragma once

#include "engine/core/Value.h"
#include "foundation/ObjectTypes.h"

/// Describes a character on the battle field. Set by the formation.
struct CharInfoData {
    int charId = 0;  ///< of the hero or the monster
    int grade = 0;
    int level = 0;
    int classType = 0;    ///< 1 tanker, 2 melee, 3 ranger
    int elementType = 0;  ///< 1 fire, 2 water, 3 nature
    int attackType = 0;
    int attackRange = 0;  ///< in points
    int position = 0;     ///< place in the formation, 1 to 9; 0 for none
    HVType horizontalId = HVType::None;
    HVType verticalId = HVType::None;
    engine::ValueMap extraValues = {};  ///< an opponent's skill levels, under "1", "2", ... by slot
};
