#pragma once

#include "engine/action/Actions.h"
#include "ui/Screen.h"

namespace ui {

/// For popups that appear while the player is tapping fast in a fight: in their first second, touches do nothing.
inline void ignoreFirstTouches(engine::Node* popup)
{
    auto* shield = addBox(popup, popup->getContentSize(), {.shields = true, .order = UIOrder::Topmost, .name = "first_touches"});
    shield->runAction(engine::sequence({engine::wait(1), engine::removeSelf()}));
}

}  // namespace ui
