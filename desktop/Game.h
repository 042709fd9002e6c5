#pragma once

#include "desktop/Options.h"

namespace desktop {

/// Plays the game as the options say. Returns the program's exit code.
int play(Options options);

}  // namespace desktop
