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

    bool isOutdated() const;                                  ///< the gifts have turned since the server last told them
    void checkGifts();                                        ///< with every run of the stage, for a day that turns meanwhile
    void reloadDailyGfitList(engine::Callback<void()> done);  ///< at once when that has succeeded today

    bool getActiveEventGift() const { return isEventActive_; }
    void setActiveEventGift(bool active) { isEventActive_ = active; }
    void resetUserDailyCount();  ///< starts the event's calendar anew, on this device only

    void dailyReset() { *this = {}; }

private:
    std::int64_t reloadedDay_ = 0;
    std::int64_t checkedDay_ = 0;
    bool isEventActive_ = false;
};
