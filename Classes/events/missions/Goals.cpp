#include "events/missions/Goals.h"

#include "engine/core/Pending.h"

void reportGoal(GoalType goal, int count)
{
    reportGoalToQuests(goal, count);
    reportGoalToMissions(goal, count);
}

void reportGoalToMissions(GoalType, int) { PENDING("missions"); }

void reportGoalToQuests(GoalType, int) { PENDING("quests"); }
