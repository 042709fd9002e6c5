#pragma once

#include "items/data/RewardList.h"
#include "ui/Screen.h"

class RewardItemSlot;

/// What the player has just gained, as a row of tiles, with the bonuses that have raised it below.
class ContainerRewardItem : public engine::Layout, ui::Parts {
public:
    static ContainerRewardItem* create() { return engine::make<ContainerRewardItem>(); }
    bool init() override;

    void showItemSlots(const RewardList& rewards);  ///< after the tiles that are already there
    void setRewardPopupDepth(int depth);            ///< the order of the popups that a tap on a tile opens

    // Badges. A bonus that the player doesn't have is left out.
    void showFunctionBuff(int functionType);
    void showCollectBuff(int collectType);
    void showCollectStatBuffs();  ///< for everything that is shown

    engine::Callback<void()> onTapOn;  ///< of the tiles added from now on, and of the gaps in a row that scrolls

private:
    void addCell(const RewardList::Entry& reward);

    std::vector<int> shownCategories_;
    int popupDepth_ = 0;
    engine::ScrollView* row_ = nullptr;
    std::vector<RewardItemSlot*> slots_;
};
