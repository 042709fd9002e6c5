#pragma once

#include "foundation/FloatsInteger.h"

#include <cstdint>
#include <string>
#include <vector>

inline constexpr int kPvPType = 1;  ///< the only league; also the id of its info row

/// The party with which the player attacks, and the one that others fight against.
enum class PartyType : std::int16_t { Attack = 1, Defense = 2 };

/// Whether a season's reward has been claimed.
struct PrevRewardData {
    int PvPBattleId = 0;
    int RepeatNo = 0;
    int RewardId = 0;
    int IsReceive = 0;
};

namespace DB::Struct::PvP {

/// The league itself. The server sends the season and the entries.
struct BasicData {
    int Id = 0;
    int PvPType = 0;
    int BattleTime = 0;  ///< seconds of a fight
    std::string Name = {};
    std::string Background = {};
    std::string BGM = {};

    int ResetType = 0;  ///< how long a season lasts
    int UserCount = 0;
    int RepeatCount = 0;
    int RankState = 0;
    std::string RepeatDate = {};
    std::string RankingDate = {};

    int EnterLimit = 0;  ///< tickets are restored up to this number
    int leagueResetType = 0;
    int InitLevel = 0;
    int InitMMR = 0;
};

/// One step of the ladder; a few of them make a grade.
struct LevelData {
    int Id = 0;
    int MaxGrade = 0;  ///< of the whole table
    int Grade = 0;
    int Level = 0;
    int ReqMMR = 0;
    int ResetLevel = 0;
    int ResetMMR = 0;
    int ItemCategory = 0;  ///< a fight's reward
    int ItemId = 0;
    int BattleWinQuantity = 0;
    int BattleLoseQuantity = 0;
    std::string GradeName = {};
    std::string LevelName = {};
    std::string TierName = {};
    std::string Icon = {};
    std::string LevelUpText1 = {}, LevelUpText2 = {}, LevelUpText3 = {};  ///< "0" for none
    std::string LevelUpIcon1 = {}, LevelUpIcon2 = {}, LevelUpIcon3 = {};
};

/// One item of a season's reward for a level.
struct RewardData {
    int Id = 0;
    int Level = 0;
    int ItemCategory = 0;
    int ItemId = 0;
    int Quantity = 0;
};

/// A season's additional reward for one of the first places.
struct TopRankRewardData {
    int Id = 0;
    int Level = 0;
    int RankValue = 0;
    int ItemCategory = 0;
    int ItemId = 0;
    int Quantity = 0;
};

/// The price of one extra entry.
struct CostData {
    int Id = 0;
    int PvPType = 0;
    int ExtraCount = 0;  ///< which one, from 1
    int maxExtraCount = 0;
    int ItemCategory = 0;
    int ItemId = 0;
    int Quantity = 0;
};

/// One place of a party, as the server keeps it.
struct PartyData {
    int Id = 0;
    int PartyType = 0;
    int HeroNo = 0;
    int HeroId = 0;  ///< 0 at an empty place
    int PositionId = 0;
    int Grade = 0;
    int HeroLevel = 0;
    int SkinNo = 0;  ///< the skin's item id
    FloatsInteger CombatRating = {};
    std::string Stat = {};  ///< the hero's snapshot
};

using Party = std::vector<PartyData>;

/// The opponent of the next fight.
struct OppData {
    int Level = 0;
    int UserRank = 0;
    std::string Nickname = {};
    FloatsInteger partyCombatRating = {};
    Party parties = {};
};

/// The player's standing, or a row of a ranking.
struct UserData {
    int UserId = 0;
    int PvPBattleId = 0;
    int Level = 0;
    int MMR = 0;
    int MMRUp = 0;     ///< from the last fight
    int LastMMR = 0;   ///< before it
    int RepeatNo = 0;  ///< the season
    int EnterTicket = 0;
    int ExtraCount = 0;  ///< entries bought; may be −1 after a refill
    int WinCount = 0;
    int LoseCount = 0;
    int WinStreak = 0;
    int LoseStreak = 0;
    int HeroLevelRecord = 0;
    int UserRank = 0;
    int LastRank = 0;
    std::string Nickname = {};
    FloatsInteger partyCombatRating = {};  ///< of the attack party
    std::string EnterTime = {};
    std::string TicketUpdate = {};
    std::int64_t ticketCheckTime = 0;  ///< when the tickets were last counted

    // Any of these may be null.
    const BasicData* basicData = nullptr;
    const LevelData* levelData = nullptr;
    const CostData* costData = nullptr;  ///< of the next extra entry
    const OppData* oppData = nullptr;
    Party parties = {};  ///< both parties

    int getEnterLimit() const { return basicData ? basicData->EnterLimit : 0; }
    int getBoughtEntries() const { return ExtraCount > 0 ? ExtraCount : 0; }
    bool isEntryForSale() const { return costData && getBoughtEntries() < costData->maxExtraCount; }
};

/// The player's place at the end of the last season.
struct UserPrevRankData {
    int Id = 0;
    int UserId = 0;
    std::string Nickname = {};
    int PvPBattleId = 0;
    int RepeatNo = 0;
    int Level = 0;
    int Ranks = 0;
    int MMR = 0;
};

/// A past fight.
struct LogData {
    int Id = 0;
    int UserId = 0;
    int Result = 0;     ///< 1 is a win
    int resultMMR = 0;  ///< rating gained or lost
    std::string OpponentName = {};
    std::string OpponentRating = {};
    std::string PlayEnd = {};
    std::vector<int> enemyHeroIds = {};  ///< at least four; 0 for an empty place
};

}  // namespace DB::Struct::PvP
