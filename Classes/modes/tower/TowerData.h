#pragma once

#include "foundation/FloatsInteger.h"
#include "modes/dungeon/ModeData.h"

#include <optional>
#include <string>

/// A tower's id is "Id" in its row, "DungeonId" in floors, "DungeonCode" in rewards and "DungeonTowerId" in the player's records.
namespace DB::Struct::Tower {

inline constexpr int kPercentPerTry = 2;  ///< on attack and health, for each failed try at a floor

struct InfoData {
    int Id = 0;
    int EnterLimit = 0;      ///< free entries in each period
    int EnterResetType = 0;  ///< the ResetType of that period
    int RankResetType = 0;   ///< of a ranking season
    int UserCount = 0;
    std::string DungeonName = {};
    std::string Icon = {};
};

/// The reward for clearing a floor, and an additional one for owners of the pass.
struct RewardData {
    int Id = 0;
    int DungeonCode = 0;
    int Rank = 0;
    int ItemCategory = 0;
    int ItemId = 0;
    int Quantity = 0;
    int VIPRewardId = 0;
    int VIPItemCategory = 0;
    int VIPRewardItemId = 0;
    int VIPRewardQuantity = 0;

    bool IsReceive = false;
    bool IsVIPReceive = false;
};

/// One floor; its number is the Rank.
struct LevelData : Renew::DungeonFightData {
    int DungeonId = 0;
    int ELType = 0;
    std::string Icon;
    FloatsInteger CombatRate;
    RewardData* Reward = nullptr;  ///< may be null
};

/// The price of a period's n-th extra entry.
struct CostData {
    int Id = 0;
    int DungeonCode = 0;  ///< here a play type
    int ExtraCount = 0;
    int ItemCategory = 0;
    int ItemId = 0;
    int Quantity = 0;
};

struct RankData {
    int UserId = 0;
    int DungeonTowerId = 0;
    int LastRank = 0;  ///< the highest floor cleared
    int UserRank = 0;  ///< the place
    int RewardId = 0;
    int LastRankEnterCount = 0;
    std::string Nickname;
};

/// The player's progress in one tower.
struct UserData {
    int UserId = 0;
    int DungeonTowerId = 0;
    int RepeatCount = 0;  ///< the season
    int UserRank = 0;     ///< 0 if not ranked
    int EnterTicket = 0;
    int ExtraCount = 0;  ///< bought in this period
    int MaxExtraCount = 0;
    int LastRank = 0;            ///< the highest floor cleared
    int LastRankEnterCount = 0;  ///< failed tries at the one above
    std::string EnterTime = {};

    const InfoData* Info = nullptr;
    const CostData* NextCost = nullptr;       ///< may be null
    const LevelData* CurrentLevel = nullptr;  ///< null once the top floor is cleared
};

}  // namespace DB::Struct::Tower
