#pragma once

#include "engine/action/Actions.h"
#include "ui/Screen.h"

namespace ui {

/// The line that blinks at the bottom of a result and asks for a tap. It hides what the screen behind shows there and below.
inline engine::Text* addTapHint(engine::Node* parent, std::string_view hint, float heightShare, int order = 1)
{
    auto* label = addText(parent, hint, {.size = 34, .at = atShare({0.5f, heightShare}), .order = order, .name = "lbl_tap_hint"});
    fitLine(label, parent->getContentSize().width * 0.9f);
    label->setCascadeOpacity(false);
    const engine::Size strip{parent->getContentSize().width, 76};
    const float below = label->getPositionY() - strip.height / 2;
    constexpr float kBeyond = 3;           // so that no edge shows while the result is slightly larger than its size
    constexpr float kGrownSeconds = 0.2f;  // before that it would be a black band across the screen
    auto* back = addPicture(label, "res/dev/ui/common/base/img/img_bg_hint.png", {.size = strip, .order = -1});
    auto* cover = addBox(back, {kBeyond * strip.width, kBeyond * below},
                         {.color = engine::Color{0, 0, 0, 215}, .at = at({strip.width / 2, 0}, {0.5f, 1})});
    cover->setOpacity(0);
    cover->runAction(engine::sequence({engine::wait(kGrownSeconds), engine::fadeIn(0.15f)}));
    label->runAction(engine::repeatForever(engine::sequence({engine::fadeTo(0.75f, 90), engine::fadeIn(0.75f)})));
    return label;
}

}  // namespace ui
