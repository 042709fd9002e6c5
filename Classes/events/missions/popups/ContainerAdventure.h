#pragma once

#include "events/missions/AdventureManager.h"
#include "shop/screens/ShopUpdateDelegate.h"
#include "ui/Screen.h"

/// The adventure pass as a ladder from the first zone down: the pass's reward on the left of each milestone, everybody's reward on the
/// right.
class ContainerAdventure : public engine::Layout, public ShopUpdateDelegate {
public:
    static ContainerAdventure* create(engine::Size size);

    void reloadUI();
    void updateShop(const engine::Payload&) override;
    void onExit() override;

private:
    struct Slot {
        CustomUI* widget;
        AdventureType track;
        const AdventureManager::Milestone* milestone;
    };

    void createUI();
    void setPurchaseUI();
    void createLadder();
    void createRewardSlot(AdventureType track, const AdventureManager::Milestone* milestone, float y);
    void createGoalSlot(int zone, float y);
    void createGoalBar(int milestones, int reached);
    void scrollToRow(int rowFromTop);
    void showSlot(const Slot& slot);
    void explain(const Slot& slot);
    void collect(const Slot& slot);
    void stamp(const Slot& slot, const OwedRewards& paid);

    int highestZone_ = 1;  ///< when the tab was made
    engine::Sprite* banner_ = nullptr;
    engine::Node* thanks_ = nullptr;
    engine::Node* offer_ = nullptr;
    engine::ScrollView* ladder_ = nullptr;
    std::vector<Slot> slots_;
    std::optional<ui::Wait> stamping_;
    OwedRewards paid_;  // shown when the stamp has come down
};
