#pragma once

#include "engine/ui/Layout.h"
#include "ui/Screen.h"

/// The bar of the loading screens, with a line above it that tells what is happening and how far it is.
/// The bar moves smoothly, but jumps back at once.
class ProgressStrip : public engine::Layout, private ui::Parts {
public:
    static constexpr float kSecondsToFill = 0.3f;

    static ProgressStrip* addTo(engine::Node* parent, std::string_view caption);  ///< near the bottom edge

    void setCaption(std::string_view caption);
    void setPercent(float percent) { target_ = percent; }

    bool init() override;
    void update(float seconds) override;

private:
    void showPercent(float percent);

    float shown_ = 0;
    float target_ = 0;
};
