#pragma once

#include <cstdint>

namespace DB::Quest {

/// What missions, daily quests and achievements count. The numbers are also those of the content tables and the server.
enum class GoalType : std::int16_t {
    None = 0,
    NormalKills = 1,
    EliteKills = 2,
    BossKills = 3,
    HeroLevels = 4,
    EquipmentBuildUps = 5,
    ArtifactBuildUps = 6,
    StagesCleared = 7,
    OtherQuests = 8,  ///< never reported; quests with this goal are left out
    KeysGained = 9,
    LoginDays = 10,  ///< counted only by the server
    AdsWatched = 11,
    BossDungeons = 12,
    EquipmentGradeUps = 13,
    ArtifactGradeUps = 14,
    LevelStonesGained = 15,
    KCoinGained = 16,
    RelicStonesGained = 17,
    SkinsGained = 18,
    HeroesDrawn = 19,
    ShopBuys5 = 20,  ///< special products, by the shop's content type
    ShopBuys6 = 21,
    DailyDungeons = 29,
    TreasureDungeons = 30,
    LeagueFights = 31,
    ItemsCrafted = 33,
    BestTowerFloors = 35,
    HighestHeroLevel = 36,  ///< a state: the count doesn't matter
    PassiveBuildUps = 37,
    TowerFloors = 38,
    WispAttacks = 101,
    Equips = 102,
    GuideHeroPlaced = 103,  ///< a state: kGuideHero is in the stage party
    Extractions = 104,
};

inline constexpr int kGuideHero = 10100304;

enum class ContentType : std::int16_t { None = 0, Daily = 1, Achievement = 2, Guide = 3, Repeat = 4 };

}  // namespace DB::Quest

using DB::Quest::GoalType;

// Report what the player has done. Nothing goes to the server, which counts for itself in the requests for these actions.
void reportGoal(GoalType goal, int count = 1);            ///< to the daily quests, then to the missions
void reportGoalToMissions(GoalType goal, int count = 1);  ///< kills and drops, when they happen
void reportGoalToQuests(GoalType goal, int count = 1);    ///< the same kills and drops, after the server's answer at the end of the play
