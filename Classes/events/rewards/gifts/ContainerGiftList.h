#pragma once

#include "engine/ui/Layout.h"
#include "events/rewards/GiftData.h"
#include "items/data/OwedRewards.h"

class MoreArrow;
class SlotGift;
namespace engine {
class ScrollView;
}

/// Gets the result when the player has claimed a gift. Must be an engine object.
class DailyGiftDoDelegate {
public:
    virtual ~DailyGiftDoDelegate() = default;
    virtual void doDailyGift(DB::Struct::Event::UserData* progress, const OwedRewards& gift) = 0;  ///< once the day is stamped
    virtual void failDailyGift() = 0;
};

/// A row of a calendar's days, where the player claims today's gift.
class ContainerGiftList : public engine::Layout {
public:
    enum class Kind { None, Week, SeventhDays, EventDays, EventPrize };
    using Gifts = std::vector<DB::Struct::Event::GiftData*>;

    static ContainerGiftList* create() { return engine::make<ContainerGiftList>(); }
    bool init() override;
    void setContentSize(engine::Size size) override;
    void setDelegate(DailyGiftDoDelegate* delegate) { delegate_ = delegate; }

    void setData(Kind kind, DB::Struct::Event::UserData* progress);
    bool holdsDay(int day) const { return findSlot(day) != nullptr; }
    void doGfit();

    static Gifts getGiftDataAry(Kind kind, const DB::Struct::Event::UserData& progress);  ///< sorted by day

private:
    void createGiftSlots();
    void setEventGiftDailyBar();
    void showCurrentDay();
    void playArrowAnimation();
    void receiveGift(int day, const OwedRewards& gift);
    SlotGift* findSlot(int day) const;

    Kind kind_ = Kind::None;
    DB::Struct::Event::UserData* progress_ = nullptr;
    engine::Weak<DailyGiftDoDelegate> delegate_;
    engine::ScrollView* view_ = nullptr;
    std::vector<SlotGift*> slots_;
    MoreArrow* left_ = nullptr;
    MoreArrow* right_ = nullptr;
};
