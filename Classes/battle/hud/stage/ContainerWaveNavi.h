#pragma once

#include "engine/scene/Node.h"

#include <array>

namespace engine {
class Layout;
class LoadingBar;
class Sprite;
}  // namespace engine

/// The latest event in the run through a zone's waves.
enum class WaveState : int {
    Init = 1,   ///< the run begins
    Clear = 2,  ///< a wave was won, and the next one is current
    Next = 3,   ///< all were won, and the zone repeats
    Fail = 4,
    Boss = 5,
    NoChange = 6,
};

/// The bar that fills as waves are won, with a marker at the current one. A full bar slides out, and an empty one slides in.
class ContainerWaveNavi : public engine::Node {
public:
    static ContainerWaveNavi* create() { return engine::make<ContainerWaveNavi>(); }
    bool init() override;

    void setWaveNavi(WaveState state);
    engine::Size getContainerWaveNaviSize() const;

private:
    struct Bar {
        engine::Sprite* trough = nullptr;
        engine::LoadingBar* fill = nullptr;
    };

    void resetBars();
    void fillBar();
    void slideBars();
    engine::Vec2 markerPlace(int wave) const;

    engine::Layout* window_ = nullptr;
    std::array<Bar, 2> bars_;  // the visible one first
    engine::Node* marker_ = nullptr;
    int wave_ = 1;
};
