#pragma once

#include "ui/Screen.h"

#include <cstdint>

class PLoadingBar;

/// Shared by the rows of missions, quests and milestones.
namespace goalUI {

inline constexpr std::string_view kSheet = "res/dev/ui/menu/sheet_menu_quest.plist";

// The tints of a row's background.
inline constexpr engine::Color kTakenTint{120, 120, 120};
inline constexpr engine::Color kWaitingTint{220, 220, 220};

int percentOf(std::int64_t count, std::int64_t goal);  ///< rounded up, from 0 to 100; any count above 0 meets a goal of 0

PLoadingBar* addBar(engine::Node* row, engine::Size size, const ui::Place& at);
void showProgress(PLoadingBar* bar, std::int64_t count, int goal);
void showFinished(PLoadingBar* bar);

CustomButton* addCollectButton(engine::Node* row, engine::Size size, const ui::Place& at, engine::Callback<void()> collect);
void showReward(CustomButton* button, int category, int itemId, int quantity, bool canCollect);
void showTaken(CustomButton* button);

/// A framed picture with a badge for a number.
class Emblem {
public:
    Emblem() = default;
    Emblem(engine::Node* row, const ui::Place& at);

    void show(std::string_view picture, std::string_view badge);  ///< an empty text hides the badge

private:
    engine::Sprite* picture_ = nullptr;
    engine::Sprite* badge_ = nullptr;
    engine::Text* number_ = nullptr;
};

void showFitted(engine::Sprite* sprite, std::string_view picture, float side);  ///< any picture named in a table, fitted into a square

}  // namespace goalUI
