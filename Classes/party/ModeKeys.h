#pragma once

#include "modes/ModeType.h"

#include <string>

/// A mode's own preference key. Each daily dungeon and each world boss has one, with its id in place of the pattern's "%d".
/// Empty while none of them is chosen.
std::string keyForMode(ModeType mode, const char* pattern);
