/*
 * Runs the play sessions of the dungeons and the tower: it takes the price, begins or ends a play
 * through PlayMode, and settles the price by the server's answer. The helpers begin and end build
 * the parameter maps for the functions of each mode. What must last from the beginning to the end,
 * such as the number of paid runs and the kills, is kept in PlayerPrefs, while the level comes
 * from the choice in ModeDataManager. An instant clear is a begin whose callback fills in the
 * results and then ends the play.
 */
#include "modes/dungeon/DungeonPlays.h"

#include "app/EventLogManager.h"
#include "app/PlayerPrefs.h"
#include "battle/characters/MobDataManager.h"
#include "battle/stage/PlayCounters.h"
#include "battle/stage/StageController.h"
#include "data/DataHelper.h"
#include "items/data/Payment.h"
#include "items/data/UserResourceManager.h"
#include "modes/dungeon/ModeDB.h"
#include "modes/dungeon/ModeDataManager.h"
#include "net/V2SM.h"

using namespace engine;
using namespace PlayCounters;

namespace {

PlayerPrefs& prefs() { return *PlayerPrefs::getInstance(); }

ModeDataManager& choices() { return *ModeDataManager::getInstance(); }

// Normal kills are always written as 0; the callers supply just the elites and bosses.
void setKills(int elites, int bosses)
{
    prefs().setForKey(kDungeonKills.normal, 0);
    prefs().setForKey(kDungeonKills.elite, elites);
    prefs().setForKey(kDungeonKills.boss, bosses);
}

// targetName varies with the mode: treasure dungeons name their target "DungeonCode", the others
// "Id".
void begin(PlayType type, const char* targetName, int target, int beginValue, int endValue, PlayMode::Done done)
{
    setKills(0, 0);  // clears those of an interrupted run
    PlayMode::beginPlay({{"PlayType", int(type)}, {targetName, target}, {"BeginValue", beginValue}, {"EndValue", endValue}},
                        std::move(done));
}

void end(PlayType type, int value, int clear, float seconds, PlayMode::Done done)
{
    // The time is sent in whole tenths of a second, cut off: 12.34 seconds become 123.
    PlayMode::endPlay({{"PlayType", int(type)}, {"PlayValue", value}, {"Clear", clear}, {"PlayTime", int(seconds * 10)}}, std::move(done));
}

// beginPlayDungeon stores this count. Without a stored one, a single run is assumed.
int paidRuns() { return prefs().getForKey(kDungeonRuns, 1); }

/// Gives the price of the entry back if the server has ended the run, and so only once. Only boss and relic dungeons have one.
PlayMode::Done givingBackEntry(ModeType mode, PlayMode::Done done)
{
    // Item and amount are worked out now, not when the answer arrives, so a changed choice or run
    // count can't alter the refund. Three runs at 20 each give back 60.
    const auto* level = choices().getSelectedBoss(mode);
    if (!level) return done;
    return [itemId = level->CostItemId, quantity = paidRuns() * level->Quantity, done](const ServerAnswer& answer) {
        if (answer == 0) UserResourceManager::getInstance()->addUserRes(itemId, 0, quantity);
        done(answer);
    };
}

ValueMap ticketOf(const PlayMode::Treasure& level) { return {{"PlayType", int(PlayType::Treasure)}, {"DungeonCode", level.DungeonId}}; }

}  // namespace

// --- Boss and relic dungeons

void PlayMode::beginPlayDungeon(ModeType mode, int count, int endValue, Done done)
{
    const auto* level = choices().getSelectedBoss(mode);
    if (!level) return done(-1);
    // The cast comes before the multiplication, so the price is computed in 64 bits. It is taken
    // before the request goes out and settled by the answer.
    const Payment payment = Payment::take({{0, level->CostItemId, std::int64_t(count) * level->Quantity}});
    if (!payment) return done(-1);

    // Stored before the play begins, because the end reads it through paidRuns, both for the
    // result and for the refund.
    prefs().setForKey(kDungeonRuns, count);
    begin(PlayType::Boss, "Id", level->DungeonGroupId, count, endValue, [payment, done](int code) {
        payment.settle(code);
        done(code);
    });
}

void PlayMode::instanceDungeon(ModeType mode, int count, int endValue, Done done)
{
    const auto* level = choices().getSelectedBoss(mode);
    if (!level) return done(-1);
    const auto monsters = MobDataManager::getMobDataList(DB::Enums::MobType::Boss, level->MobSettingId);
    const auto countOf = [&](CharType kind) {
        // Monsters without a Stat are left out, as their kind can't be read.
        return int(std::ranges::count_if(monsters, [kind](const auto* mob) { return mob->Stat && CharType(mob->Stat->MobType) == kind; }));
    };

    // The dungeon's normal mobs go into the elite counter, since setKills has no place for normal
    // ones.
    const int elites = countOf(CharType::DungeonNormalMob), bosses = countOf(CharType::DungeonBossMob);
    // The best time is copied here because the callback may run much later, after the stage has
    // ended.
    const auto clear = [=, bestTime = level->BestTime](int) {
        beginPlayDungeon(mode, count, endValue, [=](int code) {
            if (code != 0) return done(code);
            // begin has set the counters to zero, so they can be filled in only now that it has
            // been answered.
            setKills(elites, bosses);                // for one run: the end counts them for each run, also for the missions
            prefs().setForKey(kPlayTime, bestTime);  // or the stage's time would count as a record
            endPlayDungeon(mode, kInstantClear, 1, done);
        });
    };

    // The stage is still being played, and the server knows its latest keys only once that play has ended.
    const FloatsInteger known = std::int64_t(count) * level->Quantity + prefs().getForKey(kKeys, 0);
    // With 2 runs at 30 and 15 stored under kKeys, the check asks for 75 instead of 60. If it
    // fails, the stage's play is ended first, and the clear then goes on whatever code that
    // brings.
    const bool isCovered = UserResourceManager::getInstance()->isUserResCmp(level->CostItemId, 0, known);
    isCovered ? clear(0) : endPlayStage(clear);
}

void PlayMode::endPlayDungeon(ModeType mode, int clear, float seconds, Done done)
{
    // A loss returns the entry price if the server accepts the end. It leaves kDungeonCount
    // untouched.
    if (clear == 0) return end(PlayType::Boss, paidRuns(), 0, seconds, givingBackEntry(mode, std::move(done)));

    prefs().setForKey(kDungeonCount, paidRuns());
    logDeed(mode == ModeType::BossDungeon ? "act_dungeon_boss" : "act_dungeon_relic", {{"key_cost", prefs().getForKey(kDungeonCost, 0)}});
    end(PlayType::Boss, paidRuns(), clear, seconds, [mode, done](const ServerAnswer& answer) {
        // A refused win whose play id is still stored is ended again as a loss, which returns the
        // price. The caller still gets the answer to the win, not the one to the exit.
        const bool isStillOpen = answer != 0 && prefs().getForKey(kDungeonPlayId, 0) != 0;
        if (!isStillOpen) return done(answer);
        exitPlayDungeon(mode, [done, answer](int) { done(answer); });  // a refused win must not cost anything
    });
}

void PlayMode::exitPlayDungeon(ModeType mode, Done done)
{
    const PlayType type = getPlayTypeByModeType(mode);
    // A stage can't be left this way; nothing is changed or sent for it.
    if (type == PlayType::Stage) return done(-1);
    prefs().setForKey(kDungeonCount, 1);
    setKills(0, 0);
    // Replaces a reward saved earlier with an empty one before the loss is sent.
    if (type == PlayType::Treasure) choices().saveTreasureDungeonReward({});
    end(type, 0, 0, 0, givingBackEntry(mode, std::move(done)));
}

// --- Treasure dungeons

void PlayMode::beginPlayTreasure(Done done)
{
    const auto* level = choices().getSelectedTreasure();
    if (!level) return done(-1);
    // The difficulty serves as both the begin and the end value.
    begin(PlayType::Treasure, "DungeonCode", level->DungeonId, level->Difficulty, level->Difficulty, std::move(done));
}

void PlayMode::instanceTreasure(Done done)
{
    const auto* level = choices().getSelectedTreasure();
    if (!level) return done(-1);
    const Payment payment = Payment::take({{0, Treasure::kInstantCostItemId, level->InstantQuantity}});
    if (!payment) return done(-1);

    // Both ways out, a refused begin and the answer to the end, go through this one callback, so
    // the payment is settled once.
    const Done settle = [payment, done](const ServerAnswer& answer) {
        payment.settle(answer);
        done(answer);
    };
    beginPlayTreasure([settle, reward = ModeDataManager::getTreasureDungeonPerfectReward(level)](int code) {
        if (code != 0) return settle(code);
        // The reward has to be saved before the end is sent, as endPlayTreasure takes no reward of
        // its own.
        choices().saveTreasureDungeonReward(reward);
        endPlayTreasure(kInstantClear, 1, settle);
    });
}

void PlayMode::endPlayTreasure(int clear, float seconds, Done done)
{
    const auto* level = choices().getSelectedTreasure();
    // Counts a win as 1 however it was won: an instant clear passes 2 and still counts once.
    prefs().setForKey(kDungeonCount, int(clear > 0));
    setKills(0, 0);
    // Keeps only the id, as the level pointer may not outlive the request. An id of 0 means that
    // no level was chosen, and then nothing is fetched.
    end(PlayType::Treasure, 1, clear, seconds, [done, dungeonId = level ? level->DungeonId : 0](const ServerAnswer& answer) {
        if (answer != 0 || dungeonId == 0) return done(answer);
        // The run has been rewarded even if this fails.
        V2SM::getInstance()->send(GameServer::V2Type::UserTreasureLevelData, {{"DungeonCode", dungeonId}},
                                  [done, answer](int) { done(answer); });
    });
}

void PlayMode::buyTicketTreasure(const Treasure* level, Bought done)
{
    // Null covers a missing level, one without a further price, and a used-up limit: with 3 of 3
    // extras bought, the player isn't charged.
    if (!level || !level->nextExtraCost || level->ExtraCount >= level->maxExtraCount) return done(nullptr);
    const auto& cost = *level->nextExtraCost;
    const Payment payment = Payment::take({{cost.ItemCategory, cost.ItemId, cost.Quantity}});
    if (!payment) return done(level);

    DB::table<DB::ModeDB>().buyTreasureTicket(ticketOf(*level), [payment, done](const Treasure* bought) {
        // A null row is a refusal, so the price goes back; otherwise the payment becomes final.
        bought ? payment.keep() : payment.giveBack();
        done(bought);
    });
}

void PlayMode::buyTicketTreasureAD(const Treasure* level, Bought done)
{
    if (!level) return done(nullptr);
    DB::table<DB::ModeDB>().buyTreasureTicketAD(ticketOf(*level), std::move(done));
}

// --- Daily dungeons and the tower

void PlayMode::beginPlayDaily(int beginValue, int endValue, Done done)
{
    const auto* level = choices().getSelectedDaily();
    if (!level) return done(-1);
    begin(PlayType::Daily, "Id", level->Id, beginValue, endValue, std::move(done));
}

// The clear code is also the play value: 0 for a loss, 1 for a win.
void PlayMode::endPlayDaily(int clear, float seconds, Done done) { end(PlayType::Daily, clear, clear, seconds, std::move(done)); }

void PlayMode::beginPlayTower(int levelId, int beginValue, int endValue, Done done)
{
    // An id of 0 stands for no floor, so the request is not sent.
    if (levelId == 0) return done(-1);
    begin(PlayType::Tower, "Id", levelId, beginValue, endValue, std::move(done));
}

void PlayMode::endPlayTower(int clear, float seconds, Done done)
{
    prefs().setForKey(kDungeonCount, int(clear > 0));
    end(PlayType::Tower, clear, clear, seconds, std::move(done));
}

// The lower bound makes the result fit to divide by: a stored 0.4 gives 1.
float PlayMode::getFightSeconds() { return std::max(1.f, prefs().getForKey(kPlayTime, 60.f)); }

void PlayMode::forceEndPlay(Callback<void()> done)
{
    if (prefs().getForKey(kStagePlayId, 0) == 0) return done();
    // Callers only want to know when it is over, so the code of the answer is dropped.
    const Done ended = [done](int) { done(); };
    switch (const ModeType mode = getModeType()) {
        case ModeType::Stage:
            // An ordinary stage ends in the usual way. A boss fight is sent as a loss with clear 0
            // and the current stage count.
            if (!StageController::getInstance()->isStageBoss()) return endPlayStage(ended);
            return end(PlayType::Stage, StageController::getInstance()->getStageCount(), 0, 0, ended);
        case ModeType::TreasureDungeon:
            return endPlayTreasure(0, 0, ended);
        case ModeType::BossDungeon:
        case ModeType::RelicDungeon:
            return endPlayDungeon(mode, 0, 0, ended);
        case ModeType::DailyDungeon:
            return endPlayDaily(0, 0, ended);
        default:
            return done();
    }
}
