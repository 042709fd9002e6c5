#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "events/rewards/GiftData.h"
#include "items/data/OwedRewards.h"

namespace DB {

/// The calendars of one gift programme and the player's progress in them, all as the server sends them.
/// Its three lists may arrive in any order. A record keeps its address until a restart.
class GiftTable : public UnitData {
public:
    using Part = Struct::Event::PartData;
    using Progress = Struct::Event::UserData;
    using Done = engine::Callback<void(Progress*)>;                         ///< the record in use; null if refused
    using Claimed = engine::Callback<void(Progress*, const OwedRewards&)>;  ///< the same with the gift

    // A new gift is due at midnight UTC, eight hours after the server's day begins.
    static std::int64_t getGiftDay();
    static std::int64_t getSecondsToNextGift();

    Part* getPartData(int partId) const;
    Progress* getUserPartData(int partId) const { return progress_.find(partId); }
    Progress* getUseUserPartData();
    std::vector<Part*> getOpenParts() const;  ///< those that are running now
    bool checkDoUserReward(int partId);       ///< whether today's gift is waiting there
    void evaluate();                          ///< brings CanReceive and the red dot up to date
    bool isOutdated() const { return progressDay_ != 0 && progressDay_ != getGiftDay(); }

    void callbackDoUserDaily(int partId, Claimed done);
    void reloadDailyGiftList(engine::Callback<void(bool isWhole)> done);  ///< a list that fails stays as it was

    void clear() override;

protected:
    struct Programme;
    explicit GiftTable(const Programme& programme);

    virtual void partsChanged() {}

private:
    void reloadList(RowCallback done);
    void syncGifts(const engine::json::Value& list);
    void syncParts(const engine::json::Value& list);
    void syncProgressList(const engine::json::Value& list);
    void syncProgress(const engine::json::Value& record);
    void link();
    bool canReceive(const Progress& progress) const;

    const Programme& programme_;
    Rows<Struct::Event::GiftData> gifts_;
    Rows<Part> parts_;
    Rows<Progress, &Progress::PartId> progress_;
    std::vector<Struct::Event::GiftData*> listedGifts_;  // those in the latest lists
    std::vector<Part*> listedParts_;
    std::int64_t progressDay_ = 0;
};

/// The gift for every day. The player may switch to a later calendar.
class RenewDailyGiftDB : public GiftTable {
public:
    static constexpr Type kType = DailyGift;

    RenewDailyGiftDB();

    Part* getNextPartData();
    void callbackChangeUserDaily(Done done);
};

/// The gift of an event, while the event is running.
class EventDailyGiftDB : public GiftTable {
public:
    static constexpr Type kType = EventDailyGift;

    EventDailyGiftDB();

private:
    void partsChanged() override;
};

}  // namespace DB
