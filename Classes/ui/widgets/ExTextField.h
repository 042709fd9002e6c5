#pragma once

#include "engine/ui/ImageView.h"

namespace engine {
class TextField;
}

/// Typed text on a picture. A touch on it, or just to the right of it, opens the keyboard at that letter; any other touch closes it.
/// Nothing uses it yet.
class ExTextField : public engine::ImageView {
public:
    static ExTextField* create(std::string_view font, float fontSize, std::string_view background);
    bool init(std::string_view font, float fontSize, std::string_view background);

    engine::TextField* getTextField() const { return field_; }
    void moveCursorToEnd();

    bool hitTest(engine::Vec2 worldPoint) override;

private:
    using ImageView::init;

    engine::TextField* field_ = nullptr;
};
