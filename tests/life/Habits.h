#pragma once

#include "events/missions/Goals.h"

#include <span>
#include <string_view>

namespace life {

class Person;

constexpr double kMinute = 60, kHour = 3600, kDay = 24 * kHour;

/// Something that a player does. It begins on the bare stage, and may end anywhere.
struct Habit {
    std::string_view name;
    std::string_view way;                          ///< what is tapped first: the habit waits until that is there
    bool (*perform)(Person&);                      ///< true when it came to something: bought, claimed, won, or seen to work
    int fromZone = 1;                              ///< in which its feature opens
    double everySeconds = 0;                       ///< by the clock, which goes on while the player is away
    DB::Quest::GoalType goal{};                    ///< while the guide asks for this, the habit is kept more often
    bool (*isCalledFor)(const Person&) = nullptr;  ///< else the player doesn't even look
};

// Kept again and again, without money. These make the pace.
std::span<const Habit> offerHabits();
std::span<const Habit> growthHabits();
std::span<const Habit> fightHabits();

// Done once, in their order, when the pace has been measured.
std::span<const Habit> purchases();
std::span<const Habit> whims();

}  // namespace life
