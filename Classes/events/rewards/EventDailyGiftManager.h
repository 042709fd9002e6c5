#pragma once

#include "engine/core/Callback.h"
#include "events/rewards/GiftData.h"
#include "foundation/Singleton.h"
#include "items/data/OwedRewards.h"

/// The gifts for signing in day after day: what the game asks of both programmes' tables.
class EventDailyGiftManager : public Singleton<EventDailyGiftManager> {
public:
    using Part = DB::Struct::Event::PartData;
    using Progress = DB::Struct::Event::UserData;
    using Done = engine::Callback<void(Progress*)>;                         ///< the record in use; null when refused
    using Claimed = engine::Callback<void(Progress*, const OwedRewards&)>;  ///< the same with the gift, which the asker shows

    // Null when there is none.
    Progress* getUseUserPartData(GiftType type) const;
    Progress* getUserPartData(GiftType type, int partId) const;
    Part* getPartData(GiftType type, int partId) const;
    Part* getNextPartData(GiftType type) const;  ///< an event has no next calendar

    bool isReward(GiftType type, int partId) const;
    void doUserDaily(GiftType type, int partId, Claimed done);
    void changeUserDaily(GiftType type, Done done);

    /// Asks again for the lists that are older than today's gifts: the server may have begun a new calendar.
    void renewGifts(engine::Callback<void()> done);

    bool getActiveEventGift() const { return isEventActive_; }
    void setActiveEventGift(bool active) { isEventActive_ = active; }
    void resetUserDailyCount();  ///< starts the event's calendar anew, on this device only

    void dailyReset() { *this = {}; }

private:
    bool isEventActive_ = false;
};
