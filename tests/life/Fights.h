#pragma once

#include "engine/core/Callback.h"
#include "modes/ModeType.h"

#include <string_view>

namespace life {

class Person;

/// On a mode's screen: gives its party the stage's fighters, taps the button, and plays on until the stage is back.
/// True when the result was shown, which it is for a win.
bool fight(Person& me, ModeType mode, std::string_view button, const engine::Callback<void()>& meanwhile = {});

bool pickTreasureGame(Person& me);  ///< from the list of dungeons

}  // namespace life
