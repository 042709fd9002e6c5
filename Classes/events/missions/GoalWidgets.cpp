#include "events/missions/GoalWidgets.h"

#include "items/data/UserResourceManager.h"
#include "items/screens/PriceButton.h"
#include "ui/widgets/PLoadingBar.h"

#include <algorithm>

using namespace engine;

namespace goalUI {

int percentOf(std::int64_t count, std::int64_t goal) { return count > 0 && goal <= 0 ? 100 : int(ui::percentOf(count, goal)); }

PLoadingBar* addBar(Node* row, Size size, const ui::Place& at)
{
    auto* bar = PLoadingBar::create();
    bar->setLoadingBar("res/dev/ui/common/base/img/img_bg_bar_menu_01.png", "res/dev/ui/common/base/img/img_bar_menu_01.png");
    bar->setLoadingBarContentSize(size);
    return ui::add(row, bar, at);
}

void showProgress(PLoadingBar* bar, std::int64_t count, int goal)
{
    bar->setPercent(float(percentOf(count, goal)));
    bar->setLoadingBarText(format("%lld/%d", std::min<std::int64_t>(count, goal), goal));
}

void showFinished(PLoadingBar* bar)
{
    bar->setPercent(100);
    bar->setLoadingBarText(text("ui_0057_01"));
}

CustomButton* addCollectButton(Node* row, Size size, const ui::Place& at, Callback<void()> collect)
{
    auto* button = ui::addButton(row,
                                 {.look = ButtonLook::Green + ButtonLook::Big,
                                  .fontSize = 24,
                                  .size = size,
                                  .sort = CustomButton::SortUI::MIDDLE,
                                  .tap = {.sound = ui::Sound::Receive, .inList = true},
                                  .at = at,
                                  .name = "btn_collect"},
                                 std::move(collect));
    button->setHeightPercent(0.66f);
    button->setSwallowTouches(false);
    return button;
}

void showReward(CustomButton* button, int category, int itemId, int quantity, bool canCollect)
{
    button->setSpriteFrame(UserResourceManager::getInstance()->getItemViewData(category, itemId)->Icon);
    button->setVisible(Custom::UI::ICON, true);
    button->setString(std::to_string(quantity));
    PriceButton::setObstacle(button, canCollect ? "" : text("ui_condition_not_enough"));
}

void showTaken(CustomButton* button) { PriceButton::show(button, text("ui_0057"), text("ui_0081_33")); }

Emblem::Emblem(Node* row, const ui::Place& at)
{
    auto* frame = ui::addPicture(row, "res/dev/ui/menu/quest/img/img_slot_quest_01.png", {.at = at});
    picture_ = ui::add(frame, Sprite::create());
    badge_ = ui::addPicture(frame, "res/dev/ui/menu/basic/img/img_slot_quantity.png",
                            {.size = {84, 30}, .at = ui::atShare({0.5f, 0.07f}), .name = "spLevel"});
    number_ = ui::addText(badge_, "", {.size = 18});
}

void Emblem::show(std::string_view picture, std::string_view badge)
{
    showFitted(picture_, picture, 76);
    badge_->setVisible(!badge.empty());
    number_->setString(badge);
}

void showFitted(Sprite* sprite, std::string_view picture, float side)
{
    sprite->setPicture(picture);
    ui::scaleToFit(sprite, {side, side});
}

}  // namespace goalUI
