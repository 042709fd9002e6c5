#pragma once

#include "items/data/RewardList.h"
#include "ui/popups/PopupInterface.h"

class ContainerRewardItem;
class OwedRewards;

/// Shows what the player has just received. PopupCreator::createRewardPopup() grants it, and opens a popup or adds to the open one.
class PopupRewardItem : public PopupInterface {
public:
    static constexpr const char* kClosedEvent = "ClosePopupRewardItem";

    static PopupRewardItem* create() { return engine::make<PopupRewardItem>(); }
    bool init() override;

    /// Shows the rewards of a fight. Taps that were meant for the fight or its result don't close it. Null if there are none.
    static PopupRewardItem* openAfterFight(const OwedRewards& paid);

    /// The same for a result that stays open below: `next` is called when the player has closed the rewards, or at once if there are none.
    static void handOver(PopupInterface* result, const OwedRewards& paid, Done next);

    void showRewards(const RewardList& rewards);  ///< adds to those that are already shown
    void showFunctionBuff(int functionType);
    void showCollectBuff(int collectType);
    void showCollectStatBuffs();

    void onExit() override;

protected:
    void createUI() override;
    void setData(const engine::Payload&) override;
    void setAction() override;

private:
    ContainerRewardItem* rewards_ = nullptr;
    bool isEmpty_ = true;
};
