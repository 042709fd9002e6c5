#pragma once

#include "app/LanguageManager.h"
#include "ui/Screen.h"

/// The building blocks of the test scene's tests.
namespace testkit {

inline constexpr engine::Color kGray{110, 110, 110, 178};
inline constexpr engine::Color kYellow{255, 255, 0};

engine::Node* layer();  ///< the menu layer

/// A gray panel as wide as the screen, below the close button.
engine::Layout* addTopPanel(float height);

/// Fills a panel with buttons from its top left corner, row by row. Each is named after its caption.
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

/// A button for each language, at the top of the screen. The game's language is chosen first, and doesn't change.
void addLanguageStrip(engine::Callback<void(LanguageManager::LanguageType)> chosen);

}  // namespace testkit
