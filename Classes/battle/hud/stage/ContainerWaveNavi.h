#pragma once

#include "engine/scene/Node.h"

#include <array>

namespace engine {
class Layout;
class LoadingBar;
class Sprite;
}  // namespace engine

/// What has just happened in the run through a zone's waves.
enum class WaveState : int {
    Init = 1,   ///< it begins
    Clear = 2,  ///< a wave is won, and the count is at the next
    Next = 3,   ///< all are won, and the zone repeats
    Fail = 4,
    Boss = 5,
    NoChange = 6,
};

/// The bar that fills as waves are won, with a marker at the one being fought. A full bar slides out, and its empty twin in.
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
    std::array<Bar, 2> bars_;  // the one that is shown first
    engine::Node* marker_ = nullptr;
    int wave_ = 1;
};
