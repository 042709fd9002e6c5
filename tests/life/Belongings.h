#pragma once

#include "events/missions/Goals.h"
#include "hero/model/HeroDB.h"
#include "party/FormationController.h"

/// What the player knows without looking it up on a screen.
namespace life {

class Person;

FloatsInteger owned(const char* figure);  ///< by its name in the walks' report
bool has(const char* figure, std::int64_t count);
bool hasItem(int category, int id, int count);
bool isAskedFor(DB::Quest::GoalType goal);  ///< by the present step of the guide

const DB::HeroDB::Record& hero(int id);
std::vector<int> ownedHeroes();
FormationController::Lineup fightersOf(ModeType mode);

bool gains(Person& me, void (*deed)(Person&));  ///< true when the deed has changed what the player owns

template <void (*deed)(Person&)>
bool gainful(Person& me)
{
    return gains(me, deed);
}

}  // namespace life
