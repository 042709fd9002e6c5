/*
 * Gives both login gift programmes one entrance: each call picks the table for its GiftType and
 * passes the work on. The manager's own state is a flag telling whether an event is active, which
 * the event table sets when its calendars arrive. Static objects in this code tie it to the
 * restart, the hourly renewal and the side menu.
 */
#include "events/rewards/EventDailyGiftManager.h"

#include "app/PlayerPrefs.h"
#include "app/Renewal.h"
#include "app/Reset.h"
#include "app/TimeManager.h"
#include "data/DataHelper.h"
#include "events/rewards/GiftTables.h"
#include "menu/SideMenuOffer.h"

using DB::GiftTable;

namespace {

const ResetAtRestart reset(Reset::Managers, [] { EventDailyGiftManager::getInstance()->dailyReset(); });

DB::RenewDailyGiftDB& daily() { return DB::table<DB::RenewDailyGiftDB>(); }

// Any type other than Daily, None included, leads to the event table.
GiftTable& tableOf(GiftType type)
{
    if (type == GiftType::Daily) return daily();
    return DB::table<DB::EventDailyGiftDB>();
}

/// A new gift is due at one of the server's full hours.
const RenewAt renewal(Turn::Hour, [](const Renewing& turn) { EventDailyGiftManager::getInstance()->renewGifts([turn] {}); });

// The button stays after today's claim, until the last day is claimed: with DailyMax 7, a count of
// 6 still shows it and 7 does not. The open parts are asked as well as the flag, because an event
// may have ended since the flag was set.
const SideMenuOffer offer(SideMenu::EventGift, [] {
    const auto* progress = tableOf(GiftType::Event).getUseUserPartData();
    return EventDailyGiftManager::getInstance()->getActiveEventGift() && progress && progress->Part &&
           progress->DailyCount < progress->Part->DailyMax && !tableOf(GiftType::Event).getOpenParts().empty();
});

}  // namespace

using Progress = EventDailyGiftManager::Progress;
using Part = EventDailyGiftManager::Part;

Progress* EventDailyGiftManager::getUseUserPartData(GiftType type) const { return tableOf(type).getUseUserPartData(); }

Progress* EventDailyGiftManager::getUserPartData(GiftType type, int partId) const { return tableOf(type).getUserPartData(partId); }

Part* EventDailyGiftManager::getPartData(GiftType type, int partId) const { return tableOf(type).getPartData(partId); }

Part* EventDailyGiftManager::getNextPartData(GiftType type) const { return type == GiftType::Daily ? daily().getNextPartData() : nullptr; }

bool EventDailyGiftManager::isReward(GiftType type, int partId) const { return tableOf(type).checkDoUserReward(partId); }

void EventDailyGiftManager::doUserDaily(GiftType type, int partId, Claimed done)
{
    tableOf(type).callbackDoUserDaily(partId, std::move(done));
}

// An event has no calendar to change to, so it is refused at once with null.
void EventDailyGiftManager::changeUserDaily(GiftType type, Done done)
{
    if (type != GiftType::Daily) return done(nullptr);
    daily().callbackChangeUserDaily(std::move(done));
}

// Handles the daily table, then the event table, then calls done. A failed reload does not stop
// the chain, and if both tables are current, done runs before this method returns.
void EventDailyGiftManager::renewGifts(engine::Callback<void()> done)
{
    const auto renew = [](GiftType type, engine::Callback<void()> next) {
        if (!tableOf(type).isOutdated()) return next();
        // The stored CanReceive flags belong to an earlier day, so they and the menu notice are
        // corrected before the server answers.
        tableOf(type).evaluate();
        tableOf(type).reloadDailyGiftList([next](bool) { next(); });
    };
    renew(GiftType::Daily, [=] { renew(GiftType::Event, done); });
}

void EventDailyGiftManager::resetUserDailyCount()
{
    const std::string now = TimeManager::getInstance()->getTimeAt(0);
    PlayerPrefs::getInstance()->setForKey("Event_DailyCount", 0);  // nothing reads these two yet
    PlayerPrefs::getInstance()->setForKey("Event_UpdatedAt", now);
    Progress* progress = getUseUserPartData(GiftType::Event);
    if (!progress) return;
    progress->DailyCount = 0;
    progress->UpdatedAt = now;
    // Agrees with GiftTable::canReceive(), which ignores UpdatedAt while the count is 0, so a
    // later evaluation keeps this as long as the calendar has days.
    progress->CanReceive = true;
}
