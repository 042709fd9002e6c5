#pragma once

#include "events/rewards/GiftData.h"
#include "ui/widgets/CustomUI.h"

/// One day of a gift calendar: its gift, a stamp once it is claimed, and a light if it is next. A tap explains the gift.
class SlotGift : public CustomUI {
public:
    static constexpr int kWeek = 7;

    static SlotGift* create() { return engine::make<SlotGift>(); }
    bool init() override;

    void setData(DB::Struct::Event::GiftData* gift, const DB::Struct::Event::UserData* progress);  ///< after picture and size
    void recieveDailyGift(engine::Callback<void()> stamped);

private:
    void reloadUI();
    void reloadDailyGiftUI();
    void reloadEventDailyGiftUI();
    void highlight(std::string_view skeleton, std::string_view animation);
    void colorLabels(bool isLargeGift);
    bool isNext() const { return progress_->CanReceive && gift_->DayCount == progress_->DailyCount + 1; }
    int lastDay() const { return progress_->Part ? progress_->Part->DailyMax : 0; }

    const DB::Struct::Event::UserData* progress_ = nullptr;
    DB::Struct::Event::GiftData* gift_ = nullptr;
    engine::Text* day_ = nullptr;
    engine::Text* quantity_ = nullptr;
    engine::Sprite* stamp_ = nullptr;
};
