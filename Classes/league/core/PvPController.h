#pragma once

#include "engine/core/Value.h"
#include "foundation/Singleton.h"
#include "league/core/PvPData.h"
#include "net/ServerAnswer.h"
#include "party/FormationData.h"

#include <map>
#include <string_view>

/// The player's standing and parties in the battle league, for all its screens and its fight.
/// The table owns the records. Null means that there is none, for example if the player hasn't joined.
class PvPController : public Singleton<PvPController> {
public:
    using UserData = DB::Struct::PvP::UserData;
    using LevelData = DB::Struct::PvP::LevelData;
    using LogData = DB::Struct::PvP::LogData;
    using PrevRank = DB::Struct::PvP::UserPrevRankData;
    using Party = DB::Struct::PvP::Party;
    using Lineup = std::map<int, int>;  ///< hero ids by place; 0 is empty
    using Done = engine::Callback<void(UserData*)>;
    using Ranked = engine::Callback<void(const std::vector<UserData*>&)>;  ///< all pages so far; empty after a failure
    using Logged = engine::Callback<void(const std::vector<LogData*>&)>;
    using Answered = AnswerCallback;

    static constexpr int kRankingContent = 81100, kPrevSeasonContent = 81130;

    PvPController() { init(); }

    UserData* getUserData() const;
    const DB::Struct::PvP::BasicData* getBasicData() const;
    const PrevRank* getUserPrevSeeznRankData() const;
    const LevelData* getLevelData(int level) const;
    const LevelData* getLevelDataByMMR(int mmr) const;
    const LevelData* getLevelDataByGrade(int grade) const;
    std::vector<LevelData*> getLevelList(int grade) const;  ///< the highest first
    std::vector<LevelData*> getUIPvPGradeList() const;      ///< the first level of each grade
    std::vector<DB::Struct::PvP::RewardData*> getRewardList(int level) const;
    std::vector<DB::Struct::PvP::TopRankRewardData*> getTopRankRewardList() const;

    static Party getPartyList(bool ofUser, PartyType party, const UserData* record);          ///< its own or the opponent's, by position
    const DB::Struct::PvP::PartyData* getUserPartyData(PartyType party, int position) const;  ///< from the player's own party
    static FloatsInteger getPartyBattlePower(const Party& party);

    void updateEnterTicket();  ///< restores one for each full hour that has passed
    void clearOpponentData();
    void clearPvPData();  ///< clears the rankings and the log, including their rows

    // Requests. The player waits under the overlay.
    void loadUserData(Done done);
    void loadUserPrevSeeznRankData(engine::Callback<void(PrevRank*)> done);
    void join(Done done);  ///< with the stage's party, then finds the first opponent
    void match(Done done);
    void buy(Done done);      ///< an extra entry
    void collect(Done done);  ///< the last season's reward
    void loadRankList(int page, Ranked done);
    void loadRankLevelList(int page, int level, Ranked done);
    void loadLogList(Logged done) { loadLogList(true, std::move(done)); }
    void beginPlay(Answered done);
    void endPlay(bool clear, int allianceHero, int enemyHero, float playTime, Answered done);

    // The two parties as kept on the device (PvPParties.cpp).
    Lineup getFormationList(FormationType kind, PartyType party) const { return lineups_.at({kind, party}); }
    void saveLocalFormationList(FormationType kind, PartyType party, int place, int heroId);
    void initLocalFormationList(bool fromStage);   ///< only the first call after a start has an effect
    bool isFormationSaved(PartyType party) const;  ///< whether the server has these places, supporters and formation group
    void saveServerFormationList(PartyType party, Done done);
    void updateServerFormationList(PartyType party, Done done);  ///< only if the server's copy is out of date
    void reportParties();                                        ///< sends those that the server doesn't have yet, in the background
    void initUpdateServerFormationList(engine::Callback<void()> done);
    void initializeUserPartyData(engine::Callback<void()> done);  ///< at the boot
    void saveInitUserPartyData(PartyType party, engine::Callback<void()> done);

    // The snapshot "basic/support/formation/skill" sent with each hero (PvPSnapshot.cpp). Unreadable values are 0 or left out.
    struct Supporter {
        int HeroId = 0, Level = 0, Grade = 0;
    };
    std::string getBattleLeagueStatString(int heroId, PartyType party) const;
    static std::string getBasicStatString(int heroId);
    std::string getSupportStatString(PartyType party) const;
    static std::string getFormationStatString(PartyType party);
    static std::string getSkillStatString(int heroId);
    static std::string_view getStringStat(std::string_view snapshot, int index);
    static std::map<int, FloatsInteger> getBasicStatMap(std::string_view snapshot);  ///< by stat type, with the league's health
    static std::map<int, Supporter> getSupportStatMap(std::string_view snapshot);    ///< by slot
    static std::map<int, int> getFormationStatMap(std::string_view snapshot);        ///< the group's level, by its id
    static std::map<int, int> getSkillStatMap(std::string_view snapshot);            ///< levels by row, from 1

    // Results of answers, for the screens.
    bool getLevelUp() const { return levelUp_; }  ///< whether the lobby must announce the new level
    void setLevelUp(bool on) { levelUp_ = on; }
    void setRewardState(const PrevRewardData& state);
    bool isRewardReceived(const PrevRank& season) const;

    void init();
    void dailyReset() { init(); }

private:
    void loadLogList(bool mayRetry, Logged done);
    void rematch(int code, Answered done);
    bool isFormationStale(PartyType party) const;

    std::map<std::pair<FormationType, PartyType>, Lineup> lineups_;
    bool needFormationInit_ = true;
    bool levelUp_ = false;
    std::map<int, PrevRewardData> rewardStates_;  // by league
};
