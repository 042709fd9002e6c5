/*
 * Sends the treasure screen's requests and runs the actions of its buttons. A pick or a missing
 * deal goes through ask to answered, which either sends a follow-up request or redraws; isAsking_
 * lets one request run at a time. The buttons have a lock of their own, isButtonLocked_:
 * lockedWhile sets it before the action starts, so each way out of an action has to reach unlock,
 * or the buttons stay hidden.
 */
#include "engine/scene/Touch.h"
#include "modes/dungeon/DungeonPlays.h"
#include "modes/dungeon/ModeDB.h"
#include "modes/dungeon/ModeDataManager.h"
#include "modes/dungeon/treasure/PopupTreasureResult.h"
#include "modes/dungeon_screens/DungeonEntry.h"
#include "modes/dungeon_screens/treasure/BMContentDungeonTreasure.h"
#include "net/V2Type.h"
#include "purchase/ads/AdPButton.h"
#include "ui/SimpleNotification.h"

// The treasure screen's requests and its four buttons.

using namespace engine;
using GameServer::V2Type;

namespace {

constexpr int kOutOfStep = 5;  // the server's deal or pick differs from the game's

}  // namespace

// --- The deal and the pick

void BMContentDungeonTreasure::setSelectedUI(const Payload& dungeon)
{
    if (const auto* picked = dungeon.as<Level>()) ask(V2Type::DungeonTreasureSelect, {{"DungeonCode", picked->DungeonId}});
}

void BMContentDungeonTreasure::ask(V2Type type, const ValueMap& parameters)
{
    // A request made during another one is dropped, not queued. If no answer comes, the fallback
    // below clears the flag without calling answered, so a later request can go out.
    if (std::exchange(isAsking_, true)) return;
    const auto heard = [this, type](int code) { answered(type, code); };
    ui::request(this, type, parameters, ui::orElse(heard, ifAlive(this, [this] { isAsking_ = false; })));
}

void BMContentDungeonTreasure::answered(V2Type type, int code)
{
    // Cleared first, otherwise the follow-up calls to ask below would return at once.
    isAsking_ = false;
    const bool wasList = type == V2Type::UserTreasureList;
    // Remembered until the series ends. If the deal is answered with 5, the list is requested;
    // when that succeeds, the flag is still set, so showDeal only redraws, where
    // initializeTreasureData could ask for a deal again.
    wasDealAsked_ |= type == V2Type::DungeonTreasureSelectGroup;
    // The list itself is excluded, or the same answer to it would request it endlessly.
    if (code == kOutOfStep && !wasList) return ask(V2Type::UserTreasureList);
    if (code == DB::ModeDB::kTicketsAreStale && wasList) return ask(V2Type::DungeonTreasureCheckTicket);

    // If the deal fails, it isn't requested over and over.
    std::exchange(wasDealAsked_, false) ? showDeal() : initializeTreasureData();
}

// --- The buttons, which are hidden from a tap until the answer

Callback<void()> BMContentDungeonTreasure::lockedWhile(void (BMContentDungeonTreasure::*action)())
{
    return [this, action] {
        if (std::exchange(isButtonLocked_, true)) return;
        setButton();
        (this->*action)();
    };
}

void BMContentDungeonTreasure::unlock()
{
    isButtonLocked_ = false;
    // The lock is released even off the scene; only the redraw is left out.
    if (isOnScene()) setButton();
    Touch::noteChange();  // a new ticket brings other buttons, which also cost something
}

// Unlocks before calling done, and without an answer it unlocks and leaves done out. The return
// type is deduced, so this definition has to stay above the methods that use it.
template <class F>
auto BMContentDungeonTreasure::thenUnlock(F done)
{
    const auto answered = [this, done](auto answer) {
        unlock();
        done(answer);
    };
    return ui::waitFor(this, answered, ifAlive(this, [this] { unlock(); }));
}

void BMContentDungeonTreasure::addTicket()
{
    // The callback is empty because unlock already redraws the buttons from level_.
    PlayMode::buyTicketTreasure(level_, thenUnlock([](const Level*) {}));
}

void BMContentDungeonTreasure::addTicketAD()
{
    const auto bought = [](const Level* level) {
        if (!level) SimpleNotification::showNoti(text("ui_0059_06"));
    };
    const auto watched = [this, bought](int rewardType) {
        // After a rewarded ad the lock stays on until the ticket request is answered. With
        // rewardType 0 no request follows, so the lock is released by hand.
        if (rewardType != 0) return PlayMode::buyTicketTreasureAD(level_, thenUnlock(bought));
        unlock();
        bought(nullptr);
    };
    AdController::getInstance()->showAd(adTicket_->getAdPlatform(), AdType::TreasureTicket,
                                        ui::orElse(AdController::Watched(ifAlive(this, watched)), ifAlive(this, [this] { unlock(); })));
}

void BMContentDungeonTreasure::instanceTreasure()
{
    const int targets = ModeDataManager::getTreasureDungeonMobCnt(level_);
    // The call below isn't given a level, so the choice is stored beforehand.
    ModeDataManager::getInstance()->setSelectedTreasure(level_);
    // The level is copied before sending, so the result shows Level and Exp as they were before
    // the run, even if the answer changes the row.
    PlayMode::instanceTreasure(thenUnlock([this, targets, played = level_, before = *level_](const ServerAnswer& answer) {
        if (answer != 0) return;
        ModeDataManager::getInstance()->setSelectedTreasure(played);  // the stage may have been told already that the deal is over
        // Holds the screen weakly since it may be gone by then; the old deal is reset in either
        // case.
        const auto dealAnew = [screen = Weak(this)] {
            ModeDataManager::resetTreasureData();
            if (screen && screen->isOnScene()) screen->initializeTreasureData();
        };
        PopupTreasureResult::open({.kills = targets,
                                   .maxKills = targets,
                                   .clear = true,
                                   .level = before.Level,
                                   .exp = before.Exp,
                                   .maxExp = before.MaxExp,
                                   .paid = answer.rewards},
                                  dealAnew);
    }));
}

void BMContentDungeonTreasure::enterTreasure()
{
    // Takes the level at the time of the tap and selects it right before the play begins, whatever
    // was selected in between.
    const auto begin = [level = level_](PlayMode::Done begun) {
        ModeDataManager::getInstance()->setSelectedTreasure(level);
        PlayMode::beginPlayTreasure(begun);
    };
    const auto comeBack = ifAlive(this, [this] { unlock(); });
    DungeonEntry::start(this, ModeType::TreasureDungeon, begin, comeBack);
}
