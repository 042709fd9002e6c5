#pragma once

#include "events/missions/Goals.h"

#include <string>

namespace DB::Struct {

/// A step of the guide chain, or a mission that can be collected again and again.
struct MissionData {
    int MissionId = 0;
    int GoalType = 0;
    int MissionNo = 0;
    int GoalQuantity = 0;  ///< for a repeat mission: per repetition
    int ItemCategory = 0;
    int RewardItemId = 0;
    int Quantity = 0;
    int UseAchieve = 0;
    std::string MissionName;
    std::string Icon;
    std::string DetailsText;
    std::string Description;
    Quest::ContentType contentType = Quest::ContentType::Guide;

    // The player's progress.
    int goalCount = 0;
    int rewardCount = 0;  ///< how many times a repeat mission was collected
    bool achieved = false;
    bool collected = false;

    // A guide step's neighbours: in the chain, and among the steps with the same goal.
    MissionData* prevMission = nullptr;
    MissionData* nextMission = nullptr;
    MissionData* prevGoalMission = nullptr;
    MissionData* nextGoalMission = nullptr;

    Quest::GoalType goal() const { return Quest::GoalType(GoalType); }
    bool isGuide() const { return contentType == Quest::ContentType::Guide; }
    bool isServerCounted() const { return UseAchieve == 1; }
    bool isLocked() const { return prevMission && !prevMission->collected; }
    bool isCollectable() const { return achieved && !collected && !isLocked(); }
};

}  // namespace DB::Struct
