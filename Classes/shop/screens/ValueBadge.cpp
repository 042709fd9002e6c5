#include "shop/screens/ValueBadge.h"

using namespace engine;

Sprite* addValueBadge(Node* parent, const std::string& value, const ui::Place& place, bool isSoldOut)
{
    constexpr Color kInk{255, 237, 165};
    constexpr float kCaptionWidth = 50;  // inside the rim
    if (value.empty() || value == "0" || value == "0.0") return nullptr;
    auto* badge =
        ui::addPicture(parent, isSoldOut ? "res/dev/ui/menu/shop/img/img_bg_value_02.png" : "res/dev/ui/menu/shop/img/img_bg_value_01.png",
                       {.at = place, .order = UIOrder::Topmost, .name = "spValue"});
    auto* caption =
        ui::addText(badge, text("ui_shop_value"), {.size = 15, .color = kInk, .bold = true, .at = ui::at(UIPoint::Center, {0, 13})});
    ui::fitLine(caption, kCaptionWidth);
    ui::addText(badge, text("data_0028_06", value), {.size = 22, .color = kInk, .bold = true, .at = ui::at(UIPoint::Center, {0, -8})});
    badge->setRotation(15);
    return badge;
}
