/*
 * Runs the battle league: standings and rankings, last season's rewards, the player's parties, the
 * search for an opponent and the fight. Answers go to the PvP data through a few small sync
 * helpers, which differ in whether an empty answer is a success or a failure. The bodies are made
 * from the formations and user data that PvPController holds, so these must be up to date before a
 * party or a result is sent.
 */
#include "data/FindData.h"
#include "engine/core/JsonText.h"
#include "events/missions/Goals.h"
#include "hero/model/Heroes.h"
#include "league/core/PvPController.h"
#include "net/Answers.h"
#include "net/V2Factory.h"
#include "net/V2HttpData.h"

using namespace engine;

namespace GameServer {

namespace {

PvPController& league() { return *PvPController::getInstance(); }

int sync(std::string_view operation, const json::Value& value) { return FindData::syncData(DB::UnitData::PvP, operation, value); }
// An object without members means nothing to store and gives 0. Use syncRequired where the request
// is pointless without the data: there the same object gives -1.
int syncIfThere(std::string_view operation, const json::Value& object) { return json::hasMembers(object) ? sync(operation, object) : 0; }
int syncRequired(std::string_view operation, const json::Value& object) { return json::hasMembers(object) ? sync(operation, object) : -1; }
int syncRows(std::string_view operation, const json::Value& list) { return list.Empty() ? 0 : sync(operation, list); }  ///< may be empty

// Zero is written as a plain 0 and doesn't go through toStrJSON.
std::string ratingText(FloatsInteger rating) { return rating.isZero() ? "0" : rating.toStrJSON(); }

/// Empty places get their own ids, from 0, so that no two entries share one.
std::string partyBody(PartyType party, PartyType snapshotParty)
{
    // The first argument chooses the formation that is sent, the second the party for which the
    // heroes' stat texts are made; the two may differ, as they do when joining.
    std::vector<json::Part> entries;
    // Counts only the places without a hero: if the second and the fourth place are empty, they
    // are sent with the ids 0 and 1.
    int emptyPlaces = 0;
    for (const auto& [position, heroId] : league().getFormationList(FormationType::Battle, party)) {
        // Null not only for a place without a hero but for any id that can't be found; such a
        // place is sent with zeros.
        const auto* hero = heroes::find(heroId);
        // HeroNo comes from an integer division, so positions 4 and 5 both give 2, while
        // PositionId keeps them apart.
        entries.push_back(json::object({
            {"HeroNo", position / 2},
            {"PositionId", position},
            {"HeroId", hero ? heroId : emptyPlaces++},
            {"Grade", hero ? hero->Grade : 0},
            {"Level", hero ? hero->Lv : 0},
            {"SkinItemId", hero ? hero->ItemSkinId : 0},
            {"CombatRating", hero ? ratingText(hero->BattlePower) : "0"},
            {"Stat", hero ? league().getBattleLeagueStatString(heroId, snapshotParty) : "0"},
        }));
    }
    return json::list(entries);
}

// Keeps the order of the party and sends nothing but the ids.
json::Part heroIds(const PvPController::Party& party)
{
    std::vector<json::Part> ids;
    for (const auto& entry : party) ids.emplace_back(entry.HeroId);
    return json::list(ids);
}

}  // namespace

// ---- Standing, rankings and the log

class V2UserBattleLeagueByRank : public V2HttpData {
public:
    V2UserBattleLeagueByRank() : V2HttpData(Get, "api/User/PvP/League/Events/{PlayerId}/{PvPType}?userKey={UserKey}") {}

protected:
    // Tells two cases apart: an answer that isn't an object fails with -1, while an object without
    // members is accepted and changes nothing.
    int onParseResponseObject(const json::Value& object) override { return object.IsObject() ? syncIfThere("SyncUserData", object) : -1; }
};

class V2BattleLeagueRankList : public V2HttpData {
public:
    V2BattleLeagueRankList() : V2HttpData(Get, "api/Resource/PvPBattleLeagueEvents/{PvPType}/?pageNo={PageNo}") {}

protected:
    // A page without rows is a success, and the ranking read so far isn't touched by it.
    int onParseResponseList(const json::Value& list) override { return syncRows("SyncRankList", list); }
};

// The same ranking limited to one level, synced by its own operation so that it doesn't go the way
// of the general list.
class V2BattleLeagueRankLevelList : public V2HttpData {
public:
    V2BattleLeagueRankLevelList() : V2HttpData(Get, "api/Resource/PvPBattleLeagueEvents/{PvPType}/{Level}/?pageNo={PageNo}") {}

protected:
    int onParseResponseList(const json::Value& list) override { return syncRows("SyncRankLevelList", list); }
};

class V2BattleLeaguePlayLog : public V2HttpData {
public:
    V2BattleLeaguePlayLog() : V2HttpData(Get, "api/User/play/PvP/Leagues/{PlayerId}?userKey={UserKey}") {}
    Kind kind() const override { return Kind::Free; }  // it reads about past fights

protected:
    int onParseResponseObject(const json::Value& object) override { return checkObject(object); }
    int onParseResponseList(const json::Value& list) override { return syncRows("SyncPlayLogList", list); }
};

class V2BuyBattleLeagueExtraCount : public V2HttpData {
public:
    V2BuyBattleLeagueExtraCount() : V2HttpData(Post, "api/User/pvp/League/Events/Extra/{PlayerId}/{PvPType}?userKey={UserKey}") {}

protected:
    // The answer must bring the user's data; an object without members counts as a failed
    // purchase.
    int onParseResponseObject(const json::Value& object) override { return syncRequired("SyncUserData", object); }
};

// ---- The last season

class V2PrevSeeznRank : public V2HttpData {
public:
    V2PrevSeeznRank() : V2HttpData(Get, "api/User/PvP/League/Events/Last/{PlayerId}/{PvPType}?userKey={UserKey}") {}

protected:
    int onParseResponseObject(const json::Value& object) override { return syncIfThere("SyncPrevSeeznRank", object); }
};

class V2UserBattleLeagueRewards : public V2HttpData {
public:
    V2UserBattleLeagueRewards() : V2HttpData(Get, "api/User/PvP/League/Rewards/{PlayerId}?userKey={UserKey}") {}

protected:
    // Syncs the states one by one, because SyncRewardData takes a single state, as it does in
    // V2RequestBattleLeagueReward. The single results aren't collected, and an empty list gives 0
    // as well.
    int onParseResponseList(const json::Value& list) override
    {
        for (const auto& state : json::items(list)) sync("SyncRewardData", state);
        return 0;
    }
};

class V2RequestBattleLeagueReward : public V2HttpData {
public:
    V2RequestBattleLeagueReward() : V2HttpData(Post, "api/User/PvP/League/Rewards/Request/{PlayerId}/{PvPBattleId}?userKey={UserKey}") {}

protected:
    // The object brings the reward's new state and may be empty; the rewards themselves come in
    // the list.
    int onParseResponseObject(const json::Value& object) override { return syncIfThere("SyncRewardData", object); }

    int onParseResponseList(const json::Value& list) override { return showRewardsWithBonuses(list); }
};

// ---- Parties

class V2JoinBattleLeague : public V2HttpData {
public:
    V2JoinBattleLeague() : V2HttpData(Post, "api/User/PvP/League/Events/join/party/{PlayerId}/{PvPType}?userkey={UserKey}") {}

protected:
    // Joining sends the defense formation, with the stat texts made for the attack party.
    std::string body(const ValueMap&) override { return partyBody(PartyType::Defense, PartyType::Attack); }
    int onParseResponseObject(const json::Value& object) override { return syncIfThere("SyncUserData", object); }
    // An empty list leaves the stored parties as they are and still counts as a success.
    int onParseResponseList(const json::Value& list) override { return list.Empty() ? 0 : sync("SyncUserPartyData", list); }
};

class V2SetBattleLeaguePartyByUser : public V2HttpData {
public:
    V2SetBattleLeaguePartyByUser() : V2HttpData(Post, "api/User/PvP/League/Parties/set/{PlayerId}/{PartyType}?userKey={UserKey}") {}

protected:
    std::string body(const ValueMap& parameters) override
    {
        // The body has to describe the party that the path names. Any number other than that of
        // Attack is taken as Defense.
        const PartyType party =
            VMHelper::getInt(parameters, "PartyType") == int(PartyType::Attack) ? PartyType::Attack : PartyType::Defense;
        return partyBody(party, party);
    }

    int onParseResponseList(const json::Value& list) override { return syncList(DB::UnitData::PvP, "SyncUserPartyData", list); }
};

// ---- The opponent

class OpponentRequest : public V2HttpData {
protected:
    using V2HttpData::V2HttpData;
    // An opponent without data is of no use, so an object without members fails with -1.
    int onParseResponseObject(const json::Value& object) override { return syncRequired("SyncOppData", object); }
    // Passed on without a check for emptiness, unlike the lists that go through syncRows.
    int onParseResponseList(const json::Value& list) override { return sync("SyncOppPartyData", list); }
};

class V2MatchBattleLeague : public OpponentRequest {
public:
    V2MatchBattleLeague() : OpponentRequest(Post, "api/User/PvP/League/Events/match/{PlayerId}/{PvPType}?userkey={UserKey}") {}
};

// Takes the forced match's path but handles the answer just as the normal match does.
class V2MatchBattleLeagueBot : public OpponentRequest {
public:
    V2MatchBattleLeagueBot() : OpponentRequest(Post, "api/User/PvP/League/Events/match/force/{PlayerId}/{PvPType}?userkey={UserKey}") {}
};

/// The previous opponent, if there was one.
class V2BattleLeaguePartyByOpp : public OpponentRequest {
public:
    V2BattleLeaguePartyByOpp() : OpponentRequest(Get, "api/User/play/PvP/Leagues/Opponent/{PlayerId}?userKey={UserKey}") {}

protected:
    // Loosens the rule of the base class: here an object without members is a valid answer and
    // gives 0.
    int onParseResponseObject(const json::Value& object) override { return syncIfThere("SyncOppData", object); }
};

// ---- The fight

class V2BeginBattleLeague : public V2HttpData {
public:
    // Sends only its path; it adds no body and no handling of the answer to those of V2HttpData.
    V2BeginBattleLeague() : V2HttpData(Post, "api/User/play/pvp/leagues/begin/{PlayerId}/{PvPType}/?userKey={UserKey}") {}
};

class V2EndBattleLeague : public V2HttpData {
public:
    V2EndBattleLeague() : V2HttpData(Post, "api/User/play/pvp/leagues/End/{PlayerId}/{PvPType}/{Clear}/?userKey={UserKey}") {}

protected:
    // Reports the result together with both parties. The allies are read as an attack party and
    // the enemies as a defense party, both from the same user data, and each rating is calculated
    // from the very list whose hero ids are sent.
    std::string body(const ValueMap& parameters) override
    {
        const auto allies = PvPController::getPartyList(true, PartyType::Attack, league().getUserData());
        const auto enemies = PvPController::getPartyList(false, PartyType::Defense, league().getUserData());
        std::vector<json::Member> result;
        // These parameters keep their names in the body, so the sender has to use exactly these
        // spellings.
        for (const char* name : {"AllianceHero", "EnemyHero", "PlayTime"}) result.emplace_back(name, VMHelper::getInt(parameters, name));
        return json::object({
            {"PvPLeagueResult", json::object(result)},
            {"AllyHero", heroIds(allies)},
            {"EnemyHero", heroIds(enemies)},
            {"UserRating", ratingText(PvPController::getPartyBattlePower(allies))},
            {"OpponentRating", ratingText(PvPController::getPartyBattlePower(enemies))},
        });
    }

    // Without the user's new data the fight counts as failed: -1 is returned before anything is
    // synced or reported. Otherwise the data is synced first, and the goal then counts one more
    // fight whatever the sync returned.
    int onParseResponseObject(const json::Value& object) override
    {
        if (!json::hasMembers(object)) return -1;
        sync("SyncUserData", object);
        reportGoal(GoalType::LeagueFights);
        return 0;
    }

    // The rewards aren't shown here; whoever sent the request gets the list.
    int onParseResponseList(const json::Value& list) override { return leaveToSender(list); }
};

namespace {

const RequestFamily family = {
    kind<V2BattleLeagueRankList>(V2Type::BattleLeagueRankList),
    kind<V2BattleLeagueRankLevelList>(V2Type::BattleLeagueRankLevelList),
    kind<V2UserBattleLeagueByRank>(V2Type::UserBattleLeagueByRank),
    kind<V2UserBattleLeagueRewards>(V2Type::UserBattleLeagueRewards),
    kind<V2BattleLeaguePartyByOpp>(V2Type::BattleLeaguePartyByOpp),
    kind<V2BattleLeaguePlayLog>(V2Type::BattleLeaguePlayLog),
    kind<V2MatchBattleLeague>(V2Type::MatchBattleLeague),
    kind<V2MatchBattleLeagueBot>(V2Type::MatchBattleLeagueBot),
    kind<V2JoinBattleLeague>(V2Type::JoinBattleLeague),
    kind<V2RequestBattleLeagueReward>(V2Type::RequestBattleLeagueReward),
    kind<V2SetBattleLeaguePartyByUser>(V2Type::SetBattleLeaguePartyByUser),
    kind<V2BuyBattleLeagueExtraCount>(V2Type::BuyBattleLeagueExtraCount),
    kind<V2BeginBattleLeague>(V2Type::BeginBattleLeague),
    kind<V2EndBattleLeague>(V2Type::EndBattleLeague),
    kind<V2PrevSeeznRank>(V2Type::PrevSeeznRank),
};

}  // namespace

}  // namespace GameServer
