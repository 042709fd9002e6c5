#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "league/core/PvPData.h"

#include <optional>

namespace DB {

/// The league's levels and rewards, and the server's data on it. Screens and the fight go through PvPController.
class PvPDB : public UnitData {
public:
    static constexpr Type kType = PvP;
    using UserData = Struct::PvP::UserData;
    using LevelData = Struct::PvP::LevelData;
    using PrevRank = Struct::PvP::UserPrevRankData;
    using Done = engine::Callback<void(UserData*)>;  ///< gets the player's record even after a refusal; null if there is none

    PvPDB();
    void clear() override;

    // Null if the table lacks it.
    Struct::PvP::BasicData* getBasicData(int type) const { return infos_.find(type); }
    LevelData* getLevelData(int level) { return levels_.findBy(&LevelData::Level, level); }
    LevelData* getLevelDataByMMR(int mmr);
    LevelData* getLevelDataByGrade(int grade);  ///< the grade's lowest
    UserData* getUser() { return user_ ? &*user_ : nullptr; }
    PrevRank* getPrevSeeznRankData() { return prevRank_ ? &*prevRank_ : nullptr; }

    // 0 means all.
    std::vector<LevelData*> getLevelList(int grade);                 ///< the highest first
    std::vector<Struct::PvP::RewardData*> getRewardList(int level);  ///< by descending id
    std::vector<Struct::PvP::TopRankRewardData*> getTopRankRewardList();

    // These rows are destroyed when their lists are cleared.
    std::vector<UserData*> getRankList() { return sortedBy(ranks_.all(), &UserData::UserRank); }
    std::vector<UserData*> getRankLevelList() { return sortedBy(levelRanks_.all(), &UserData::UserRank); }
    std::vector<Struct::PvP::LogData*> getLogList();  ///< the latest first

    void clearOppData();
    void clearRankData();
    void clearLogData() { logs_.clear(); }
    void reloadCostData();  ///< after a change to the count of bought entries

    // Requests, including any further ones that their answers require (PvPFlows.cpp).
    void callbackUserData(Done done);
    void callbackUserPrevSeeznRankData(engine::Callback<void(PrevRank*)> done);
    void callbackCollect(Done done);
    void callbackBuyTicket(Done done);
    void callbackJoin(Done done);
    void callbackMatch(Done done) { match(1, std::move(done)); }
    void callbackSaveParty(PartyType party, Done done);

    static std::map<int, std::vector<int>> getBattleHeroes(std::string text);  ///< from a log row: 0 is the player's side, 1 the opponent's

private:
    using Json = engine::json::Value;
    using Ranking = Rows<UserData, &UserData::UserId>;

    void load(const TSqliteConnection& connection) override;
    void syncBattleInfo(const Json& record);
    void syncBattleLeague(const Json& record);
    void syncExtraCosts(const Json& list);
    void syncUserData(const Json& record);
    void syncRewardData(const Json& record);
    void syncPrevSeeznRankData(const Json& record);
    void syncUserPartyData(const Json& list);
    void syncOppData(const Json& record);
    void syncOppPartyData(const Json& list);
    void syncRank(const Json& record) { readRank(ranks_, record); }
    void syncLevelRank(const Json& record) { readRank(levelRanks_, record); }
    void readRank(Ranking& ranking, const Json& record);
    void syncPlayLogList(const Json& list);
    void reloadLevelData(UserData& user);
    void reloadTicketCount();
    void reloadPartyData();

    void match(int cycle, Done done);
    void callbackFindOpponent(int cycle, Done done);
    void callbackMatchBot(Done done);

    Rows<Struct::PvP::BasicData> infos_;
    Rows<LevelData> levels_;
    Rows<Struct::PvP::RewardData> rewards_;
    Rows<Struct::PvP::TopRankRewardData> topRankRewards_;

    Rows<Struct::PvP::CostData> costs_;
    std::optional<UserData> user_;
    std::optional<PrevRank> prevRank_;
    int knownSeason_ = 0;  // the season in which it was read
    std::optional<Struct::PvP::OppData> opponent_;
    Struct::PvP::Party userParties_;  // both parties may arrive before their record
    Struct::PvP::Party oppParties_;
    Ranking ranks_;
    Ranking levelRanks_;
    Rows<Struct::PvP::LogData> logs_;
};

}  // namespace DB
