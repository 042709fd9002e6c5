#pragma once

#include "events/missions/Goals.h"

#include <span>
#include <string_view>

namespace life {

class Person;

constexpr double kMinute = 60, kHour = 3600, kDay = 24 * kHour;

/// Something that a player does regularly. It begins on the stage, with nothing open, and may end anywhere.
struct Habit {
    std::string_view name;
    std::string_view way;                          ///< the first buttons to tap; the habit waits until they are there
    bool (*perform)(Person&);                      ///< true if it succeeded: something was bought, claimed or won, or seen to work
    int fromZone = 1;                              ///< which unlocks its feature
    double everySeconds = 0;                       ///< real time, including that away
    DB::Quest::GoalType goal{};                    ///< more frequent while the guide asks for this
    bool (*isCalledFor)(const Person&) = nullptr;  ///< if false, the player doesn't even look
};

// Repeated, without money. These determine the player's pace.
std::span<const Habit> offerHabits();
std::span<const Habit> growthHabits();
std::span<const Habit> fightHabits();

// Done once, in this order, after the pace has been measured.
std::span<const Habit> purchases();
std::span<const Habit> whims();

}  // namespace life
