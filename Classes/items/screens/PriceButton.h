#pragma once

#include "items/data/Payment.h"
#include "ui/Screen.h"

#include <string>
#include <string_view>

/// For any button with a price: shows the price, and tells why the button is disabled. Screens call it again whenever either may have
/// changed.
///
///     button_ = ui::addButton(getBox(), {.name = "btn_raise"}, [this] { raise(); });
///     if (!next) return PriceButton::show(button_, text("ui_0005_07"), text("ui_0005_17"));
///     PriceButton::show(button_, costOf(*next), toText(next->Quantity));
namespace PriceButton {

/// Enables the button; or, if there is an obstacle, disables it and lets a tap name the obstacle, which is a text for players.
void setObstacle(CustomUI* button, const std::string& obstacle);

/// The same for a button from a layout file, which has no look for "disabled": it turns gray.
void onTap(engine::Widget* button, const std::string& obstacle, engine::Callback<void()> action, const ui::TapOptions& options = {});

void show(CustomButton* button, std::string_view caption, const std::string& obstacle);  ///< without a price

/// The price's icon, and a caption that names the quantity. An empty purse is an obstacle too.
void show(CustomButton* button, const Cost& price, std::string_view caption, std::string_view tooDear = {});

std::string notEnough(int category);  ///< the message that there is not enough of it

}  // namespace PriceButton
