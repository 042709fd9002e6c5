#pragma once

#include "engine/core/Geometry.h"
#include "foundation/Singleton.h"
#include "ui/Sound.h"

#include <string_view>

namespace engine {
class Node;
}

/// Toasts: a line of text above all menus and popups that stays for a moment and drifts away.
class SimpleNotification : public Singleton<SimpleNotification> {
public:
    /// Whatever differs from the default: showNoti(text, {.seconds = 3, .orderOffset = 1}).
    struct Toast {
        float seconds = 1;              ///< 0: until deleteNoti()
        engine::Vec2 position{0, 640};  ///< of the bar's lower left corner
        int orderOffset = 0;
        engine::Size size{};  ///< a bar with its own size is centred, with its middle at the position's height
        int fontSize = 34;
        ui::Sound sound = ui::Sound::Refusal;  ///< fits most toasts; good news name another
    };

    static void showNoti(std::string_view text) { showNoti(text, Toast{}); }  ///< does nothing for an empty text
    static void showNoti(std::string_view text, const Toast& toast);
    static void showNotiPosY(std::string_view text, float heightShare, ui::Sound sound = ui::Sound::Refusal);
    static bool isAnyPassing();  ///< whether there is one that disappears by itself

    static constexpr engine::Size kAsLargeAsTheText{1, 1};
    static void showNotiTimeForever(std::string_view text, float heightShare, int orderOffset = 0, engine::Size size = {});
    static void deleteNoti(std::string_view text);  ///< the oldest one with that text

    static void showSingedState(engine::Node* scene);  ///< a small mark in the corner while the player is logged out
};
