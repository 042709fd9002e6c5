#pragma once

#include "events/missions/Goals.h"
#include "hero/model/HeroDB.h"
#include "party/FormationController.h"

/// What the player knows without looking at a screen.
namespace life {

class Person;

FloatsInteger owned(const char* figure);  ///< by name, as in the report of a walk
bool has(const char* figure, std::int64_t count);
bool hasItem(int category, int id, int count);
bool isAskedFor(DB::Quest::GoalType goal);  ///< by the guide's current step

const DB::HeroDB::Record& hero(int id);
std::vector<int> ownedHeroes();
FormationController::Lineup fightersOf(ModeType mode);

bool gains(Person& me, void (*deed)(Person&));  ///< true if the deed has changed what the player owns

template <void (*deed)(Person&)>
bool gainful(Person& me)
{
    return gains(me, deed);
}

}  // namespace life
