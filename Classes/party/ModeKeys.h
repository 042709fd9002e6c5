#pragma once

#include "modes/ModeType.h"

#include <string>

/// The preference key under which a mode keeps something. Each daily dungeon and each world boss has its own, with its id for the
/// pattern's "%d". Empty while none of them is chosen.
std::string keyForMode(ModeType mode, const char* pattern);
