#pragma once

#include "engine/scene/Component.h"
#include "ui/UIPoint.h"

#include <vector>

namespace engine {
class Layout;
}

/// Covers what a longer or wider screen shows around the play area: walls, and in the open the sky above and the ground below the
/// party's land. It is as dark as what it frames.
class KorvoScreenFrameComponent : public engine::Component {
public:
    void onAdd() override;
    void update(float seconds) override;

private:
    engine::Layout* addMargin(engine::Size size, UIPoint::ePoint edge);
    void addWall(engine::Size size, UIPoint::ePoint edge, UIPoint::ePoint innerEdge, float turn);
    void showLand();
    static float getDarkness();

    std::vector<engine::Layout*> shades_;
    engine::Layout* sky_ = nullptr;
    engine::Layout* soil_ = nullptr;
    int land_ = 0;
};
