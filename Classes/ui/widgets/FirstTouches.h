#pragma once

#include "engine/action/Actions.h"
#include "engine/core/Clock.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

#include <algorithm>

namespace ui {

inline constexpr float kTapPause = 0.5f;  ///< seconds without a tap, after which the next one is meant for what is there by then

/// Keeps touches from what lies below, for that many seconds. Whoever goes on tapping it has to pause first, but isn't kept out for long.
inline void addShield(engine::Node* parent, engine::Size size, float seconds, BoxOptions options, double pause = kTapPause)
{
    constexpr double kLongest = 3;
    options.shields = true;
    auto* shield = addBox(parent, size, options);

    const auto leaveAfter = [shield](double left) {
        shield->stopActions();
        shield->runAction(engine::sequence({engine::wait(float(left)), engine::removeSelf()}));
    };
    shield->onTouch([=, start = engine::Clock::seconds()](engine::Widget*, engine::Widget::Phase) {
        const double age = engine::Clock::seconds() - start;
        leaveAfter(std::min(std::max(seconds - age, pause), kLongest - age));
    });
    leaveAfter(seconds);
}

/// For popups and buttons that appear while the player is tapping fast: in their first second, touches do nothing.
inline void ignoreFirstTouches(engine::Node* popup, float seconds = 1, double pause = kTapPause)
{
    addShield(popup, popup->getContentSize(), seconds, {.order = UIOrder::Topmost, .name = "first_touches"}, pause);
}

/// Covers the place of the last tap when a popup or menu closes, or opens with a price: the next tap there would press what has appeared
/// under the finger, and perhaps buy it. Whatever opens later at that order or above takes touches at once.
inline void ignoreDoubleTap(int order)
{
    constexpr engine::Size kFingertip{160, 160};
    engine::Node* menu = UIController::getInstance()->getMenuUI();
    const auto finger = engine::Touch::getLiftedPoint();
    if (!menu || !finger) return;
    addShield(menu, kFingertip, kTapPause, {.at = at(menu->toLocal(*finger), {0.5f, 0.5f}), .order = order});
}

}  // namespace ui
