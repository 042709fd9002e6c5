#pragma once

#include "partner/ActivityData.h"
#include "ui/Screen.h"

class RewardItemSlot;

/// Base of the event pack's panels: a layout that shows the activity's time left and is reloaded when the progress arrives.
class ActivityPanel : public engine::Layout, protected ui::Parts {
public:
    static constexpr float kRefreshSeconds = 1;

    bool init() override;

protected:
    using Reward = DB::Struct::Client::RewardData;

    ActivityPanel(int type, std::string_view layout, const char* refreshEvent) : type_(type), layout_(layout), refreshEvent_(refreshEvent)
    {
    }

    virtual void createUI() {}
    virtual void reloadUI() = 0;

    static RewardItemSlot* createRewardCell(const Reward& reward, std::string_view frame);
    static std::string nameOf(const Reward& reward);

private:
    void updateTime();

    int type_;
    std::string_view layout_;
    const char* refreshEvent_;
};
