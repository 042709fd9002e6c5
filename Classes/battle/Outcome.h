#pragma once

#include "ui/Sound.h"

/// How the end of a fight sounds: of a land's boss, a dungeon, a tower's floor, the league.
constexpr ui::Sound kVictory{2005};
constexpr ui::Sound kDefeat{2406};

constexpr float kReadingSeconds = 2;  ///< for what a lost fight has to say
