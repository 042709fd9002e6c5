#pragma once

/// Puts a red dot on each menu where the player has what would make the party stronger at once: a grade, better equipment, a summon, an
/// artifact, an empty place. For each start of the game and each return to it, and for a lost fight; whoever opens the menu has seen it.
void markWaysToGrow();

void unmarkSpentWays();  ///< takes away the dots for which the purse no longer suffices

/// Whether a hero can get a grade, if only by salvaging others' hero stones, after the top grade a skill level, or better equipment.
bool canStrengthen(int heroId);
