#pragma once

#include "engine/ui/Layout.h"
#include "engine/ui/Slider.h"

/// Ends power-save mode. It can't happen by accident in a pocket: a finger has to wipe the knob away from its left end to its right.
class EcoSlideControl : public engine::Layout {
public:
    static EcoSlideControl* create(engine::Callback<void()> done) { return engine::make<EcoSlideControl>(std::move(done)); }
    bool init(engine::Callback<void()> done);

private:
    using Layout::init;
    void slid(const engine::Slider& slider, engine::Slider::Event event);
    void wipeKnob(int percent);

    engine::Callback<void()> done_;
    engine::Layout* holder_ = nullptr;  // clips the knob
    engine::Sprite* knob_ = nullptr;
    bool dragging_ = false;
};
