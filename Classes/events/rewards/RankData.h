#pragma once

#include <string>

/// The records of rank events. Scores and ranks come from the server.
namespace DB::Struct::Rank {

struct EventGroupData {
    int Id = 0;
    int RankEventId = 0;
    int GroupNo = 0;
    int UserCount = 0;
    int RankState = 0;
    std::string RankingDate;
};

struct EventData {
    int Id = 0;
    int GoalType = 0;
    int Repeatable = 0;
    int ResetType = 0;
    int ContentsGroup = 0;
    int JoinType = 0;
    int JoinUserType = 0;
    int JoinUserLimit = 0;
    int JoinUserGroupLimit = 0;
    int RepeatCount = 0;
    int GroupCount = 0;
    int RefreshTime = 0;
    std::string RankTitle;
    std::string RepeatTime;
    std::string RankUpdate;
    std::string RankBegin;
    std::string RankEnd;

    EventGroupData* UserGroup = nullptr;  ///< the player's group
};

/// A tier of an event's rewards.
struct RewardInfoData {
    int Id = 0;
    int RankEventId = 0;
    int RankRate = 0;  ///< the best players, up to this percentage; 0 is the first place
    int PackageGroupId = 0;
    std::string DetailsText;
};

/// A row of a group's ranking.
struct RecordData {
    int Id = 0;
    int RankEventId = 0;
    int RepeatNo = 0;
    int GoalType = 0;
    int GroupNo = 0;
    int UserId = 0;
    int Quantity = 0;
    int Ranks = 0;  ///< 0 means not ranked
    std::string Nickname;
};

struct UserRewardStateData {
    int Id = 0;
    int UserId = 0;
    int RankEventId = 0;
    int RepeatNo = 0;
    int RewardId = 0;
    int IsReceive = 0;
};

/// The player's standing in an event that they have joined.
struct UserData {
    int Id = 0;
    int UserId = 0;
    int RankEventId = 0;
    int GroupNo = 0;
    int RepeatNo = 0;
    int GoalType = 0;
    int Quantity = 0;
    int UserRank = 0;  ///< 0 until there is a reward for it

    EventData* Event = nullptr;
    UserRewardStateData* RewardState = nullptr;  ///< every record has one

    bool isRewardReady() const { return UserRank != 0 && RewardState->IsReceive == 0; }
};

}  // namespace DB::Struct::Rank
