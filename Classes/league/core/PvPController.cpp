/*
 * Gives the league's screens and fight one place to read records, send requests and keep
 * short-lived state. The records live in the PvP table and most getters pass straight through to
 * it, while lineups, reward states and the level-up flag are kept here. Requests answer through
 * callbacks, and those for rankings and the log hand out the table's lists once the server has
 * replied. Timed renewals at the top of the code restore tickets and refresh the standing.
 */
#include "league/core/PvPController.h"

#include "app/Renewal.h"
#include "app/Reset.h"
#include "app/Texts.h"
#include "app/TimeManager.h"
#include "data/DataHelper.h"
#include "league/core/PvPDB.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuNoticeController.h"
#include "net/V2SM.h"
#include "ui/Request.h"

using namespace engine;
using namespace DB::Struct::PvP;
using GameServer::V2Type;

namespace {

const ResetAtRestart reset(Reset::Managers, [] { PvPController::getInstance()->dailyReset(); });

const RenewAt tickets(Turn::Hour, [] { PvPController::getInstance()->updateEnterTicket(); });
const RenewAt season(Turn::Week, {10126});
// Skipped while there is no user record. The callback has nothing to do with the result, but its
// copy of turn lives as long as the callback does.
const RenewAt standing(Turn::Week, [](const Renewing& turn) {
    if (PvPController::getInstance()->getUserData()) PvPController::getInstance()->loadUserData([turn](UserData*) {});
});

constexpr std::int64_t kHour = 3600;
// The first two share the value 1 because they answer different requests: the play log and the
// start of a fight.
constexpr int kNoRecord = 1, kNoOpponent = 1, kOpponentIsStale = 5;

DB::PvPDB& table() { return DB::table<DB::PvPDB>(); }

}  // namespace

void PvPController::init()
{
    rewardStates_.clear();
    levelUp_ = false;
    needFormationInit_ = true;
    for (const FormationType kind : {FormationType::Battle, FormationType::Support}) {
        // Enters an empty lineup for all four pairs of kind and party, because getFormationList
        // uses at(), which throws for a missing key.
        for (const int place : placesOf(kind)) lineups_[{kind, PartyType::Attack}][place] = lineups_[{kind, PartyType::Defense}][place] = 0;
    }
}

// ---- Records

UserData* PvPController::getUserData() const { return table().getUser(); }
const BasicData* PvPController::getBasicData() const { return table().getBasicData(kPvPType); }
const UserPrevRankData* PvPController::getUserPrevSeeznRankData() const { return table().getPrevSeeznRankData(); }
const LevelData* PvPController::getLevelData(int level) const { return table().getLevelData(level); }
const LevelData* PvPController::getLevelDataByMMR(int mmr) const { return table().getLevelDataByMMR(mmr); }
const LevelData* PvPController::getLevelDataByGrade(int grade) const { return table().getLevelDataByGrade(grade); }
std::vector<LevelData*> PvPController::getLevelList(int grade) const { return table().getLevelList(grade); }
std::vector<RewardData*> PvPController::getRewardList(int level) const { return table().getRewardList(level); }
std::vector<TopRankRewardData*> PvPController::getTopRankRewardList() const { return table().getTopRankRewardList(); }

std::vector<LevelData*> PvPController::getUIPvPGradeList() const
{
    std::vector<LevelData*> grades;
    for (LevelData* level : DB::sortedBy(getLevelList(0), &LevelData::Id)) {
        // Keeps a level only if its grade is above the last one kept. Grades 1, 1, 2, 2, 3 in
        // order of id yield the first, third and fifth level.
        if (level->Grade > (grades.empty() ? 0 : grades.back()->Grade)) grades.push_back(level);
    }
    return grades;
}

Party PvPController::getPartyList(bool ofUser, PartyType party, const UserData* record)
{
    // Without a record, or without an opponent when the opponent's party is wanted, the party is
    // empty.
    if (!record || (!ofUser && !record->oppData)) return {};
    // Works on a copy, so filtering and sorting leave the record untouched.
    Party entries = ofUser ? record->parties : record->oppData->parties;
    std::erase_if(entries, [&](const PartyData& entry) { return entry.PartyType != int(party); });
    std::ranges::stable_sort(entries, {}, &PartyData::PositionId);
    return entries;
}

const PartyData* PvPController::getUserPartyData(PartyType party, int position) const
{
    const UserData* user = getUserData();
    if (!user) return nullptr;
    const auto entry = std::ranges::find_if(
        user->parties, [=](const PartyData& each) { return each.PartyType == int(party) && each.PositionId == position; });
    // Points into the user's own list, so it is valid only until that list changes.
    return entry == user->parties.end() ? nullptr : &*entry;
}

FloatsInteger PvPController::getPartyBattlePower(const Party& party)
{
    FloatsInteger sum;
    for (const PartyData& entry : party) sum += entry.CombatRating;
    return sum;
}

void PvPController::updateEnterTicket()
{
    UserData* user = getUserData();
    if (!user) return;
    const std::int64_t now = TimeManager::getInstance()->getTimeStamp();
    // Counts the clock hours crossed since the last check, not the time elapsed: from 7100 to 7300
    // it goes from hour 1 to hour 2 and yields 1. The exchange also stores the new check time. A
    // clock that went backwards yields 0, and the upper bound leaves room for the addition below.
    const int hours = int(std::clamp<std::int64_t>(now / kHour - std::exchange(user->ticketCheckTime, now) / kHour, 0, INT32_MAX / 2));
    // Hours fill up to the limit but never take away a surplus. With a limit of 5, 3 tickets and 4
    // hours give 5, while 7 tickets stay 7.
    if (user->EnterTicket < user->getEnterLimit()) user->EnterTicket = std::min(user->EnterTicket + hours, user->getEnterLimit());
    // The extra count goes the other way and drops by one per hour until it reaches 0.
    if (user->ExtraCount > 0) user->ExtraCount = std::max(user->ExtraCount - hours, 0);
    table().reloadCostData();
}

void PvPController::clearOpponentData() { table().clearOppData(); }

void PvPController::clearPvPData()
{
    table().clearRankData();
    table().clearLogData();
}

void PvPController::setRewardState(const PrevRewardData& state)
{
    rewardStates_[state.PvPBattleId] = state;
    // The same mark is set in three places, so they light up and go out together.
    for (const int content : {int(MainMenu::BattleLeague), kRankingContent, kPrevSeasonContent})
        UIMenuNoticeController::getInstance()->setNotice(content, state.IsReceive != 1);
}

bool PvPController::isRewardReceived(const PrevRank& season) const
{
    const auto state = rewardStates_.find(season.PvPBattleId);
    // RepeatNo has to match as well, since a league's entry may belong to another of its seasons.
    return state != rewardStates_.end() && state->second.RepeatNo == season.RepeatNo && state->second.IsReceive != 0;
}

// ---- Requests

void PvPController::loadUserData(Done done) { table().callbackUserData(std::move(done)); }
void PvPController::loadUserPrevSeeznRankData(Callback<void(PrevRank*)> done) { table().callbackUserPrevSeeznRankData(std::move(done)); }
void PvPController::match(Done done) { table().callbackMatch(std::move(done)); }
void PvPController::buy(Done done) { table().callbackBuyTicket(std::move(done)); }
void PvPController::collect(Done done) { table().callbackCollect(std::move(done)); }
void PvPController::saveServerFormationList(PartyType party, Done done) { table().callbackSaveParty(party, std::move(done)); }

void PvPController::join(Done done)
{
    // A player without a record starts from the stage's party. This comes before the request so
    // that the lineups are filled by then.
    initLocalFormationList(getUserData() == nullptr);
    table().callbackJoin([this, done](UserData* user) {
        // Set before the caller is told, so that its callback already sees the flag.
        levelUp_ = true;
        done(user);
    });
}

void PvPController::loadRankList(int page, Ranked done)
{
    // After a failure the caller gets an empty list, even if the table still holds earlier pages.
    ui::request(nullptr, V2Type::BattleLeagueRankList, {{"PvPType", kPvPType}, {"PageNo", page}},
                [done](int code) { done(code == 0 ? table().getRankList() : std::vector<UserData*>()); });
}

void PvPController::loadRankLevelList(int page, int level, Ranked done)
{
    ui::request(nullptr, V2Type::BattleLeagueRankLevelList, {{"PvPType", kPvPType}, {"PageNo", page}, {"Level", level}},
                [done](int code) { done(code == 0 ? table().getRankLevelList() : std::vector<UserData*>()); });
}

/// If the server requires loading the record first, the caller is called back twice: with the current log, and with the loaded one.
void PvPController::loadLogList(bool mayRetry, Logged done)
{
    ui::request(nullptr, V2Type::BattleLeaguePlayLog, {{"PvPType", kPvPType}}, [this, mayRetry, done](int code) {
        // Passing false ends the recursion: if the server still finds no record, the second call
        // just delivers the log as it is.
        if (code == kNoRecord && mayRetry) loadUserData([this, done](UserData*) { loadLogList(false, done); });
        done(table().getLogList());
    });
}

void PvPController::beginPlay(Answered done)
{
    ui::request(nullptr, V2Type::BeginBattleLeague, {{"PvPType", kPvPType}},
                [this, done](int code) { code == kNoOpponent || code == kOpponentIsStale ? rematch(code, done) : done(code); });
}

void PvPController::endPlay(bool clear, int allianceHero, int enemyHero, float playTime, Answered done)
{
    // The play time is sent as ten times its value, cut to a whole number: 12.37 becomes 123.
    const ValueMap report = {{"PvPType", kPvPType},
                             {"Clear", int(clear)},
                             {"AllianceHero", allianceHero},
                             {"EnemyHero", enemyHero},
                             {"PlayTime", int(playTime * 10)}};
    ui::request(nullptr, V2Type::EndBattleLeague, report,
                [this, done](const ServerAnswer& answer) { answer == kOpponentIsStale ? rematch(answer, done) : done(answer); });
}

// Finds another opponent and then calls back with the original code, not with the result of the
// match. The caller therefore still sees that its request failed, but by then the search is over.
void PvPController::rematch(int code, Answered done)
{
    V2SM::getInstance()->replaceNotification(code, text("ui_0081_47"));
    match([code, done](UserData*) { done(code); });
}
