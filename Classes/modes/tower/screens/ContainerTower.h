#pragma once

#include "modes/tower/TowerManager.h"
#include "ui/Screen.h"

class SlotTower;
namespace tower {
class RewardSlot;
}

/// The upper half of the tower's screen: the floors, with the next reward, the ranking, the bonus and the pass beside them.
class ContainerTower : public engine::Layout {
public:
    static ContainerTower* create() { return engine::make<ContainerTower>(); }
    bool init() override;

    void setData(const TowerManager::Record* record);  ///< the first call builds the floors
    void collectAll();

private:
    void createCurRankUI();
    void createButtons();
    void createTowerSlots();

    void reloadUI();
    void setCurRankUI();
    void setVIPUI();
    void setRepeatBuff();

    const TowerManager::Record* towerData_ = nullptr;
    engine::Sprite* towerImage_ = nullptr;
    engine::ScrollView* floorScroll_ = nullptr;
    std::vector<SlotTower*> floorSlots_;

    engine::Node* nextFloor_ = nullptr;
    engine::Text* floorText_ = nullptr;
    engine::Text* zoneText_ = nullptr;
    tower::RewardSlot* floorRewardSlot_ = nullptr;
    CustomButton* repeatBuffButton_ = nullptr;
    engine::Text* repeatBuffText_ = nullptr;
    CustomButton* pass_ = nullptr;
    engine::Text* passText_ = nullptr;
};
