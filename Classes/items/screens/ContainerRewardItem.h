#pragma once

#include "items/data/RewardList.h"
#include "ui/Screen.h"

class RewardItemSlot;

/// What the player has just gained, as a row of tiles, and below it the bonuses that have raised it.
class ContainerRewardItem : public engine::Layout, ui::Parts {
public:
    static ContainerRewardItem* create() { return engine::make<ContainerRewardItem>(); }
    bool init() override;

    void showItemSlots(const RewardList& rewards);  ///< behind those that are there
    void setRewardPopupDepth(int depth);            ///< the order of what a tap on a tile opens

    // Badges. One for a bonus that the player doesn't have is left out.
    void showFunctionBuff(int functionType);
    void showCollectBuff(int collectType);
    void showCollectStatBuffs();  ///< for all that is shown

private:
    void addCell(const RewardList::Entry& reward);

    std::vector<int> shownCategories_;
    int popupDepth_ = 0;
    engine::ScrollView* row_ = nullptr;
    std::vector<RewardItemSlot*> slots_;
};
