#pragma once

#include "ui/Screen.h"
#include "ui/widgets/UIAnimPanel.h"

/// The large wagon in both popups. After any other animation it plays "idle".
inline UIAnimPanel* addWagonPicture(engine::Node* parent, engine::Vec2 position)
{
    auto* picture = ui::add(parent, UIAnimPanel::create(), ui::at(position));
    picture->loadAnimation("res/local/spine/wagon_info/");
    picture->animCompleteCallback([picture](const std::string& animation, const engine::Playback&) {
        if (animation != "idle") picture->playAnimation("idle", true);
    });
    return picture;
}
