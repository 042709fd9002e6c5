#pragma once

#include "engine/core/Payload.h"

#include <optional>
#include <string>

/// Everything that a card shows of a hero, an item, a skin or a formation group.
struct CardFace {
    int id = 0;  ///< of its table row
    int grade = 1;
    std::string picture = {};  ///< a file
    std::string nameKey = {};  ///< among the content's names
    int element = -1;          ///< together with the class, the badge of heroes and equipment
    int heroClass = 0;
};
