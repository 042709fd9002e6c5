#pragma once

#include "ui/widgets/UIAnimPanel.h"

/// Where somebody or something new arrives: before turning beams and a great circle, in a burst of light that ends in white.
class RevealPanel : public UIAnimPanel {
public:
    static constexpr int kArrivalOrder = 2;  ///< of what arrives, between the beams and the burst

    void createReveal(engine::Vec2 centre, int beamsOpacity = 255);  ///< fainter where text stands on them
    void playReveal(engine::Callback<void()> burstEnded = [] {});    ///< until stopAnimation()
};
