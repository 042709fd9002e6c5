#pragma once

#include "items/data/RewardList.h"
#include "ui/popups/PopupInterface.h"

class ContainerRewardItem;
class OwedRewards;

/// Shows what the player has just received. PopupCreator::createRewardPopup() grants it, and opens one or adds to the one that is open.
class PopupRewardItem : public PopupInterface {
public:
    static constexpr const char* kClosedEvent = "ClosePopupRewardItem";

    static PopupRewardItem* create() { return engine::make<PopupRewardItem>(); }
    bool init() override;

    /// What a fight has paid, for a result that hands it over: taps that meant the fight or its result don't close it. Null for nothing.
    static PopupRewardItem* openAfterFight(const OwedRewards& paid);

    /// The same from a result that stays below: `next` comes when the player has closed them, or at once when there are none.
    static void handOver(PopupInterface* result, const OwedRewards& paid, Done next);

    void showRewards(const RewardList& rewards);  ///< beside those that are there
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
