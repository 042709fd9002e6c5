#pragma once

#include "engine/core/Callback.h"
#include "events/rewards/GiftData.h"
#include "foundation/Singleton.h"
#include "items/data/OwedRewards.h"

/// The gifts for logging in every day: the common access to the tables of both programmes.
class EventDailyGiftManager : public Singleton<EventDailyGiftManager> {
public:
    using Part = DB::Struct::Event::PartData;
    using Progress = DB::Struct::Event::UserData;
    using Done = engine::Callback<void(Progress*)>;                         ///< the record in use; null if refused
    using Claimed = engine::Callback<void(Progress*, const OwedRewards&)>;  ///< the same with the gift, which the asker shows

    // Null if there is none.
    Progress* getUseUserPartData(GiftType type) const;
    Progress* getUserPartData(GiftType type, int partId) const;
    Part* getPartData(GiftType type, int partId) const;
    Part* getNextPartData(GiftType type) const;  ///< an event has no next calendar

    bool isReward(GiftType type, int partId) const;
    void doUserDaily(GiftType type, int partId, Claimed done);
    void changeUserDaily(GiftType type, Done done);

    /// Requests the lists again if they are older than today's gifts: the server may have begun a new calendar.
    void renewGifts(engine::Callback<void()> done);

    bool getActiveEventGift() const { return isEventActive_; }
    void setActiveEventGift(bool active) { isEventActive_ = active; }
    void resetUserDailyCount();  ///< restarts the event's calendar, but only on this device

    void dailyReset() { *this = {}; }

private:
    bool isEventActive_ = false;
};
