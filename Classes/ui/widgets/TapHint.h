#pragma once

#include "engine/action/Actions.h"
#include "ui/Screen.h"

namespace ui {

/// The line that blinks at the foot of a result, and asks for a tap.
inline engine::Text* addTapHint(engine::Node* parent, std::string_view hint, float heightShare, int order = 1)
{
    auto* label = addText(parent, hint, {.size = 40, .at = atShare({0.5f, heightShare}), .order = order, .name = "lbl_tap_hint"});
    fitLine(label, parent->getContentSize().width * 0.9f);
    label->runAction(engine::repeatForever(engine::sequence({engine::fadeOut(0.75f), engine::fadeIn(0.75f)})));
    return label;
}

}  // namespace ui
