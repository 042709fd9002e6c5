#pragma once

#include "ui/Screen.h"
#include "ui/widgets/UIAnimPanel.h"

namespace ui {

/// The rays behind something the player has gained: they burst out, and then rotate.
inline UIAnimPanel* addBacklight(engine::Node* parent, const Place& place, int order = 0)
{
    auto* light = add(parent, UIAnimPanel::create(), place, order);
    light->loadAnimation("res/local/spine/reward/backlight/");
    light->animCompleteCallback([light](const std::string& animation, const engine::Playback&) {
        if (animation == "create") light->playAnimation("idle", true);
    });
    light->playAnimation("create", false);
    return light;
}

}  // namespace ui
