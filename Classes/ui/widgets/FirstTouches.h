#pragma once

#include "engine/action/Actions.h"
#include "ui/Screen.h"

namespace ui {

/// For what comes up while the player taps fast, and means the fight: in its first second, touches reach nothing on it.
inline void ignoreFirstTouches(engine::Node* popup)
{
    auto* shield = addBox(popup, popup->getContentSize(), {.shields = true, .order = UIOrder::Topmost, .name = "first_touches"});
    shield->runAction(engine::sequence({engine::wait(1), engine::removeSelf()}));
}

}  // namespace ui
