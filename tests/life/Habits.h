#pragma once

#include "events/missions/Goals.h"

#include <span>
#include <string_view>

namespace life {

class Person;

/// Something that a player does again and again. It begins on the bare stage, and may end anywhere.
struct Habit {
    std::string_view name;
    std::string_view way;        ///< what is tapped first: the habit waits until that is there
    int fromZone;                ///< in which its feature opens
    double everySeconds;         ///< by the clock, which goes on while the player is away
    bool (*perform)(Person&);    ///< true when something was bought, claimed or won
    DB::Quest::GoalType goal{};  ///< while the guide asks for this, the habit is kept more often
};

std::span<const Habit> habits();  ///< the most pressing first

}  // namespace life
