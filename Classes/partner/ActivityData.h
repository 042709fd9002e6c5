#pragma once

#include "items/data/RewardList.h"

#include <cstdint>
#include <map>
#include <vector>

/// The server's activities and the player's progress in them.
namespace DB::Struct {

using ActivityRewards = std::vector<Client::RewardData>;

struct BaseActivity {
    int Id = 0;  ///< the activity's type
    std::int64_t StartTimestamp = 0;
    std::int64_t EndTimestamp = 0;  ///< the last second in which it runs
    int OpenZone = 0;
};

struct BaseActivitySevenDayGift {
    int Id = 0;
    int Day = 0;
    ActivityRewards Reward = {};
};

/// One prize of the wheel.
struct BaseActivityNewPresent {
    int Id = 0;
    int Count = 0;  ///< how many times it can be drawn
    ActivityRewards Reward = {};
    ActivityRewards Cost = {};
};

struct BaseActivityLimitTimeGift {
    int Id = 0;
    int ShopId = 0;
    ActivityRewards Reward = {};
};

/// A task of the exploration.
struct BaseActivityBlockAdventure {
    int Id = 0;
    int GoalType = 0;
    std::vector<int> Condition = {};
    ActivityRewards Reward = {};
};

/// A task of the board.
struct BaseActivityForgeTask : BaseActivityBlockAdventure {
    int Sort = 0;
};

struct BaseHundredDraw {
    int Id = 0;
    int GoalType = 0;
    int GoalQuantity = 0;
};

struct SevenDayGiftUserData {
    int RewardState = 0;  ///< a bit for each gift's id
    int LoginDay = 0;
};

struct NewPresentUserData {
    int DrawTime = 0;
    std::map<int, int> DrawList = {};  ///< how many times each prize was drawn
};

struct BlockAdventureUserData {
    int LoginDay = 0;
    std::vector<int> FinishTask = {};
};

struct ForgeTaskUserData {
    std::vector<int> FinishTask = {};
    std::map<int, int> Task = {};  ///< progress by goal type
};

/// One roll of a hundred-draw offer.
struct HundredDrawLog {
    int Index = 0;
    int ShowHeroId = 0;
    std::vector<int> HeroIdList = {};
};

struct HundredDraw {
    int Id = 0;
    int DrawIndex = 0;  ///< the roll that was claimed; 0 if none
    std::vector<HundredDrawLog> DrawList = {};
};

}  // namespace DB::Struct
