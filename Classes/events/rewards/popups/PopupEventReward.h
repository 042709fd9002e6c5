#pragma once

#include "data/ContentData.h"
#include "ui/popups/PopupInterface.h"

/// One reward of the beginner event, with its use.
class SlotEventReward : public engine::Layout {
public:
    static constexpr engine::Size kSize{580, 136};

    static SlotEventReward* create() { return engine::make<SlotEventReward>(); }
    void setData(const DB::Struct::EventContent::RewardData& reward);
};

/// The beginner event in its data: rewards to collect once its zone is cleared.
class PopupEventReward : public PopupInterface {
public:
    static void offer();  ///< queues each event that has yet to be collected
    PopupEventReward();

protected:
    void createUI() override;
    void setData(const engine::Payload& event) override;

private:
    void collect();

    const DB::Struct::EventContent::InfoData* event_ = nullptr;
    engine::Node* banner_ = nullptr;
    engine::ListView* list_ = nullptr;
    CustomButton* collectButton_ = nullptr;
};
