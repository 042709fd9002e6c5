#pragma once

#include "ui/widgets/UIAnimPanel.h"

/// The scene for somebody or something new: in front of rotating beams and a great circle, in a burst of light that ends in white.
class RevealPanel : public UIAnimPanel {
public:
    static constexpr int kArrivalOrder = 2;  ///< of the new thing, between the beams and the burst

    void createReveal(engine::Vec2 centre, int beamsOpacity = 255);  ///< more transparent behind text
    void playReveal(engine::Callback<void()> burstEnded = [] {});    ///< until stopAnimation()
};
