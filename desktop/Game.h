#pragma once

#include "desktop/Options.h"

namespace desktop {

/// Plays the game as the options say. Gives the program's exit code.
int play(Options options);

}  // namespace desktop
