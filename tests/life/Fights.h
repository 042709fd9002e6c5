#pragma once

#include "engine/core/Callback.h"
#include "modes/ModeType.h"

#include <string_view>

namespace life {

class Person;

/// On a mode's screen, puts the stage's fighters into its party, taps the button, and plays until the stage is back.
/// True if the result was shown, which only happens after a win.
bool fight(Person& me, ModeType mode, std::string_view button, const engine::Callback<void()>& meanwhile = {});

bool pickTreasureGame(Person& me);  ///< starts in the list of dungeons

}  // namespace life
