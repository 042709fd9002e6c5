/*
 * Shows the time text its callback gives, once at creation and again on each repeat.
 */
#pragma once

#include "ui/Screen.h"

namespace ui {

/// The remaining time, next to a small clock.
inline void addCountdown(engine::Node* parent, const Place& place, const engine::Callback<std::string()>& timeLeft)
{
    auto* label = addText(parent, timeLeft(), {.size = 18, .at = place, .order = UIOrder::Topmost, .name = "lbl_countdown"});
    addPicture(label, "res/dev/ui/common/icon/img/icon_time.png", {.size = {24, 24}, .at = at(UIPoint::OnLeft, {-18, 0})});
    // The callback is copied into the timer, so the caller's own may go.
    repeatEvery(label, 1, [label, timeLeft] { label->setString(timeLeft()); });
}

}  // namespace ui
