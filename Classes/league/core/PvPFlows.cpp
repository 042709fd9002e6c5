/*
 * Runs the league's requests and picks the next step from each answer's code. Buying an entry can
 * lead to joining, joining to saving the attack party and matching, and matching to fetching the
 * opponent or asking for a bot. The data reaches user_ and opponent_ through the sync handlers, so
 * these callbacks look only at the code and at those members. Each path passes done along and
 * calls it once, at its end.
 */
#include "app/Texts.h"
#include "items/data/Payment.h"
#include "league/core/PvPDB.h"
#include "net/V2SM.h"
#include "ui/Request.h"

// The league table's requests. They handle the result codes themselves instead of passing them to callers.
namespace DB {

using namespace engine;
using GameServer::V2Type;

namespace {

// callbackMatch starts at 1, so cycles 1, 2 and 3 may each ask for a match before the bot is used.
constexpr int kMatchCycles = 3;  // then the opponent is a bot

// The server's small codes, whose meaning depends on the request.
constexpr int kEntriesSoldOut = 1, kNotJoined = 2, kRecordIsStale = 6;
constexpr int kRewardTaken = 5;
constexpr int kOpponentWaits = 5;
constexpr bool isOpponentGone(int code) { return code == 1 || code == 2; }

void ask(V2Type type, Callback<void(int code)> answered) { ui::request(nullptr, type, {{"PvPType", kPvPType}}, std::move(answered)); }
void explain(int code, std::string_view key) { V2SM::getInstance()->replaceNotification(code, text(key)); }
void passOver(int code) { V2SM::getInstance()->replaceNotification(code, ""); }  ///< for a code that isn't an error

}  // namespace

/// If a season has ended since the boot, this also fetches its result and reward.
void PvPDB::callbackUserData(Done done)
{
    ask(V2Type::UserBattleLeagueByRank, [this, done](int) {
        // exchange() stores the new season while comparing the old one, so a change from 7 to 8 is
        // followed up once and the next call finds them equal.
        if (!user_ || std::exchange(knownSeason_, user_->RepeatNo) == user_->RepeatNo) return done(getUser());
        // The requests are nested so that done runs after both answers. Their codes are ignored,
        // so a refusal doesn't hold up the caller.
        ask(V2Type::PrevSeeznRank, [this, done](int) { ask(V2Type::UserBattleLeagueRewards, [this, done](int) { done(getUser()); }); });
    });
}

void PvPDB::callbackUserPrevSeeznRankData(Callback<void(PrevRank*)> done)
{
    ask(V2Type::PrevSeeznRank, [this, done](int) { done(getPrevSeeznRankData()); });
}

void PvPDB::callbackSaveParty(PartyType party, Done done)
{
    if (!user_) return done(nullptr);
    // The code is ignored, so done follows a refusal too. callbackJoin therefore goes on to the
    // match either way.
    ui::request(nullptr, V2Type::SetBattleLeaguePartyByUser, {{"PvPType", kPvPType}, {"PartyType", int(party)}},
                [this, done](int) { done(getUser()); });
}

void PvPDB::callbackCollect(Done done)
{
    if (!user_) return done(nullptr);
    ui::request(nullptr, V2Type::RequestBattleLeagueReward, {{"PvPBattleId", user_->PvPBattleId}}, [this, done](int code) {
        if (code != kRewardTaken) return done(getUser());
        explain(code, "ui_0081_33");
        // Asks for the reward state again, so that the controller learns that the reward is
        // already claimed.
        ask(V2Type::UserBattleLeagueRewards, [this, done](int) { done(getUser()); });
    });
}

void PvPDB::callbackBuyTicket(Done done)
{
    // isEntryForSale also ensures that costData isn't null, which the next line relies on.
    if (!user_ || !user_->isEntryForSale()) return done(getUser());
    const auto& cost = *user_->costData;
    const Payment payment = Payment::take({{cost.ItemCategory, cost.ItemId, cost.Quantity}});
    if (!payment) return done(getUser());

    ask(V2Type::BuyBattleLeagueExtraCount, [this, payment, done](int code) {
        // The payment is settled before anything else, as the steps below may start further
        // requests.
        payment.settle(code);
        if (code == kEntriesSoldOut) explain(code, "ui_0081_45_01");
        // Two codes continue: not joined leads to joining, a stale record to reading it again.
        // Neither repeats the purchase.
        if (code != kNotJoined && code != kRecordIsStale) return done(getUser());
        passOver(code);
        code == kNotJoined ? callbackJoin(done) : callbackUserData(done);
    });
}

void PvPDB::callbackJoin(Done done)
{
    // user_ is tested in the answer and not before, so a player without a record can still ask to
    // join.
    ask(V2Type::JoinBattleLeague, [this, done](int code) {
        if (user_ && code == 0) return callbackSaveParty(PartyType::Attack, [this, done](UserData*) { callbackMatch(done); });
        if (!user_ || code != kOpponentWaits) return done(getUser());
        passOver(code);
        // Starts at 0 because no match has been asked for yet, which leaves all three cycles.
        callbackFindOpponent(0, done);
    });
}

void PvPDB::match(int cycle, Done done)
{
    if (!user_) return done(nullptr);
    ask(V2Type::MatchBattleLeague, [this, cycle, done](int code) {
        if (code == 0) return done(getUser());
        passOver(code);
        // Any other refusal goes straight to a bot, without using up the remaining cycles.
        code == kOpponentWaits ? callbackFindOpponent(cycle, done) : callbackMatchBot(done);
    });
}

void PvPDB::callbackFindOpponent(int cycle, Done done)
{
    if (!user_) return done(nullptr);
    ask(V2Type::BattleLeaguePartyByOpp, [this, cycle, done](int code) {
        // Only a vanished opponent leads to another match. Success and all other codes end here.
        if (!isOpponentGone(code)) return done(getUser());
        passOver(code);
        cycle < kMatchCycles ? match(cycle + 1, done) : callbackMatchBot(done);
    });
}

void PvPDB::callbackMatchBot(Done done)
{
    ask(V2Type::MatchBattleLeagueBot, [this, done](int code) {
        if (code != 0) {
            explain(code, "ui_0081_49");
            // Without this the last opponent would remain, and the caller couldn't tell from
            // oppData that no match was made.
            clearOppData();
        }
        done(getUser());
    });
}

}  // namespace DB
