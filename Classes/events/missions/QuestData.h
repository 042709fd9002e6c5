#pragma once

#include "events/missions/Goals.h"

#include <string>

namespace DB::Struct {

/// A quest of the day, or an achievement at its next level.
struct QuestData {
    int Id = 0;
    int SortNum = 0;
    int MaxDifficulty = 1;  ///< the number of levels
    int Difficulty = 1;
    int GoalType = 0;
    int GoalQuantity = 0;
    int ReqZone = 0;
    int ItemCategory = 0;
    int RewardItemId = 0;
    int RewardQuantity = 0;
    std::string QuestName;
    std::string Icon;
    std::string Description;
    Quest::ContentType contentType = Quest::ContentType::Daily;

    std::int64_t userCount = 0;  ///< the server's last count: today's, or since the game was first played
    bool rewarded = false;       ///< today, or on every level

    Quest::GoalType goal() const { return Quest::GoalType(GoalType); }
    bool isDaily() const { return contentType == Quest::ContentType::Daily; }
    bool isDone() const { return userCount >= GoalQuantity; }
    bool isCollectable() const { return isDone() && !rewarded; }
};

struct AchieveLevelData {
    int Id = 0;
    int AchieveId = 0;
    int Difficulty = 0;
    int GoalQuantity = 0;
    int RewardQuantity = 0;
};

}  // namespace DB::Struct
