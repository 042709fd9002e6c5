#pragma once

#include "engine/action/Actions.h"
#include "ui/Screen.h"

namespace ui {

/// The line that blinks at the foot of a result, and asks for a tap. Its strip hides what the screen below has there.
inline engine::Text* addTapHint(engine::Node* parent, std::string_view hint, float heightShare, int order = 1)
{
    auto* label = addText(parent, hint, {.size = 34, .at = atShare({0.5f, heightShare}), .order = order, .name = "lbl_tap_hint"});
    fitLine(label, parent->getContentSize().width * 0.9f);
    label->setCascadeOpacity(false);
    addPicture(label, "res/dev/ui/common/base/img/img_bg_hint.png", {.size = {parent->getContentSize().width, 76}, .order = -1});
    label->runAction(engine::repeatForever(engine::sequence({engine::fadeTo(0.75f, 90), engine::fadeIn(0.75f)})));
    return label;
}

}  // namespace ui
