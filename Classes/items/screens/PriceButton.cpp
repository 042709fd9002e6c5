#include "items/screens/PriceButton.h"

#include "items/data/Items.h"
#include "items/data/UserResourceManager.h"
#include "ui/SimpleNotification.h"

namespace PriceButton {

void setObstacle(CustomUI* button, const std::string& obstacle)
{
    button->setTouchEnabled(obstacle.empty());
    ui::onDisabledTap(button, [obstacle] { SimpleNotification::showNoti(obstacle); }, {.sound = ui::Sound::None, .inList = true});
}

void onTap(engine::Widget* button, const std::string& obstacle, engine::Callback<void()> action, const ui::TapOptions& options)
{
    ui::setGray(button, !obstacle.empty());
    if (obstacle.empty()) return ui::onTap(button, std::move(action), options);
    ui::onTap(button, [obstacle] { SimpleNotification::showNoti(obstacle); }, {.sound = ui::Sound::None, .inList = options.inList});
}

void show(CustomButton* button, std::string_view caption, const std::string& obstacle)
{
    button->setVisible(Custom::UI::ICON, false);
    button->setString(caption);
    setObstacle(button, obstacle);
}

void show(CustomButton* button, const Cost& price, std::string_view caption, std::string_view tooDear)
{
    button->setSpriteFrame(UserResourceManager::getInstance()->getItemIconPath(price.category, price.itemId));
    button->setVisible(Custom::UI::ICON, true);
    button->setString(caption);
    const bool canPay = Payment::canAfford({price});
    setObstacle(button, canPay ? "" : tooDear.empty() ? notEnough(price.category) : std::string(tooDear));
}

std::string notEnough(int category)
{
    return text(category == ItemCategory::Ruby ? "ui_0085" : category == ItemCategory::Ticket ? "ui_0085_01" : "ui_0064_17");
}

}  // namespace PriceButton
