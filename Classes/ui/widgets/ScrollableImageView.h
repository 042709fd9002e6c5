#pragma once

#include "engine/ui/ImageView.h"

/// A picture to tap inside a scroll view: it lets every touch through, and a finger that has moved 10 points doesn't tap.
/// Nothing uses it yet.
class ScrollableImageView : public engine::ImageView {
public:
    static ScrollableImageView* create() { return engine::make<ScrollableImageView>(); }

    bool init() override;
    bool onTouchBegan(const engine::Touch& touch) override;  ///< only within the window of the nearest scroll view
    void onTouchEnded(const engine::Touch& touch) override;
};
