#pragma once

#include "app/LanguageManager.h"
#include "ui/Screen.h"

/// What the tests of the test scene are built of.
namespace testkit {

inline constexpr engine::Color kGray{110, 110, 110, 178};
inline constexpr engine::Color kYellow{255, 255, 0};

engine::Node* layer();  ///< the menu layer

/// A gray panel as wide as the screen, below the close button.
engine::Layout* addTopPanel(float height);

/// Fills a panel with buttons from its top left corner, row by row. Each is named like its caption.
class Buttons {
public:
    Buttons(engine::Node* panel, int columns, float below = 0) : panel_(panel), columns_(columns), below_(below) {}

    CustomButton* add(std::string_view caption, engine::Callback<void()> action);
    void endRow() { count_ += (columns_ - count_ % columns_) % columns_; }

private:
    engine::Node* panel_;
    int columns_;
    float below_;
    int count_ = 0;
};

/// A button for each language, at the screen's top. The game's own is chosen at first, and is not changed.
void addLanguageStrip(engine::Callback<void(LanguageManager::LanguageType)> chosen);

}  // namespace testkit
