/*
 * Places the button to enter on the party bar and builds the frame of a reward, whose picture and
 * number stay empty until setReward fills them.
 */
#include "modes/tower/screens/TowerWidgets.h"

#include "items/data/UserResourceManager.h"

using namespace engine;

namespace tower {

// Starts from the middle of the bar's lower edge: on a bar 600 wide, without an offset, that gives
// 300 + 152 = 452 across and 64 up.
ui::Place onPartyBar(Vec2 offset)
{
    ui::Place place = ui::atShare(Vec2{0.5f, 0});
    place.pixels = Vec2{152, 64} + offset;
    return place;
}

bool RewardSlot::init()
{
    if (!CustomUI::init()) return false;
    setButton("res/dev/ui/menu/dungeon_tower/img/img_slot_tower_reward_02.png");
    item_ = ui::add(this, Sprite::create(), ui::at(UIPoint::Center, {0, 6}));
    quantity_ = ui::addText(this, "", {.size = 26, .at = ui::at(UIPoint::BottomCenter, {0, 3}), .order = 1});
    return true;
}

void RewardSlot::setReward(int category, int itemId, int quantity)
{
    // The picture has to be set before the scaling, which depends on its size.
    item_->setPicture(UserResourceManager::getInstance()->getItemIconPath(category, itemId));
    ui::scaleToFit(item_, {70, 70});
    quantity_->setString(std::to_string(quantity));
}

}  // namespace tower
