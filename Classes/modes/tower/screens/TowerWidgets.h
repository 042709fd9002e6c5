#pragma once

#include "ui/Screen.h"

/// Shared by the screens of the tower and the world boss.
namespace tower {

ui::Place onPartyBar(engine::Vec2 offset = {});  ///< where the button to enter stands

/// The frame around one reward of a floor.
class RewardSlot : public CustomUI {
public:
    static RewardSlot* create() { return engine::make<RewardSlot>(); }
    bool init() override;
    void setReward(int category, int itemId, int quantity);

private:
    engine::Sprite* item_ = nullptr;
    engine::Text* quantity_ = nullptr;
};

}  // namespace tower
