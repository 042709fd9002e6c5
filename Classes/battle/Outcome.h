#pragma once

#include "ui/Sound.h"

/// The sounds at the end of a fight: against a zone's boss, in a dungeon, the tower or the league.
constexpr ui::Sound kVictory{2005};
constexpr ui::Sound kDefeat{2406};

constexpr float kReadingSeconds = 3;  ///< for the message after a lost fight
