/*
 * A slot belongs to one floor for its whole life, while its look follows the player's record. Call
 * reloadUI after create, because init chooses no animation and leaves the badge visible even on a
 * cleared floor.
 */
#pragma once

#include "modes/tower/TowerManager.h"
#include "ui/widgets/UIAnimPanel.h"

class CharElementType;
class CustomButton;
namespace tower {
class RewardSlot;
}

/// One floor in the tower's list: closed, open or cleared, with any unclaimed reward.
class SlotTower : public UIAnimPanel {
public:
    static constexpr engine::Size kSize{410, 155};

    static SlotTower* create(const TowerManager::Floor* floor) { return engine::make<SlotTower>(floor); }
    bool init(const TowerManager::Floor* floor);

    void reloadUI();

private:
    using Collect = void (TowerManager::*)(const TowerManager::Floor*, TowerManager::RecordDone);

    tower::RewardSlot* addRewardSlot(std::string_view name, Collect collect);
    void setRewardUI(bool isCleared);
    void setVIPRewardUI(bool isCleared);
    void setInstanceFail(const TowerManager::Record& record);
    void giveUp();

    // Not owned, and it must be the very object that the record's CurrentLevel can point to.
    const TowerManager::Floor* floor_ = nullptr;
    CharElementType* elementBadge_ = nullptr;

    // Created when first needed.
    tower::RewardSlot* rewardSlot_ = nullptr;
    // Stays null until the ordinary reward has been received.
    tower::RewardSlot* vipRewardSlot_ = nullptr;
    CustomButton* giveUpButton_ = nullptr;
};
