#pragma once

#include "items/data/Payment.h"
#include "ui/Screen.h"

#include <string>
#include <string_view>

/// What makes any button one that knows its price, and why it is off. Screens call it again whenever either may have changed.
///
///     button_ = ui::addButton(getBox(), {.name = "btn_raise"}, [this] { raise(); });
///     if (!next) return PriceButton::show(button_, text("ui_0005_07"), text("ui_0005_17"));
///     PriceButton::show(button_, costOf(*next), toText(next->Quantity));
namespace PriceButton {

/// Switches it on; or off, if something stands in its way, and then a tap says what. That is told in the player's words.
void setObstacle(CustomUI* button, const std::string& obstacle);

/// The same for a button from a layout file, which has no look of its own for "off": it turns gray.
void onTap(engine::Widget* button, const std::string& obstacle, engine::Callback<void()> action, const ui::TapOptions& options = {});

void show(CustomButton* button, std::string_view caption, const std::string& obstacle);  ///< without a price

/// The price's icon, and a caption that names the quantity. An empty purse is an obstacle, too.
void show(CustomButton* button, const Cost& price, std::string_view caption, std::string_view tooDear = {});

std::string notEnough(int category);  ///< there is not enough of that

}  // namespace PriceButton
