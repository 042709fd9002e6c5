#include "events/missions/Goals.h"

#include "events/missions/MissionController.h"
#include "events/missions/QuestController.h"

void reportGoal(GoalType goal, int count)
{
    reportGoalToQuests(goal, count);
    reportGoalToMissions(goal, count);
}

void reportGoalToMissions(GoalType goal, int count) { MissionController::getInstance()->updateMission(goal, count); }

void reportGoalToQuests(GoalType goal, int count) { QuestController::getInstance()->updateData(goal, count); }
