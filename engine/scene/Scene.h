#pragma once

#include "engine/scene/Node.h"

namespace engine {

/// A node as large as the screen.
class Layer : public Node {
public:
    static Layer* create() { return make<Layer>(); }
    bool init() override;
};

/// The root that the director shows. Its update() runs first in every frame.
class Scene : public Node {
public:
    static Scene* create() { return make<Scene>(); }
    bool init() override;

    virtual void onShown() {}  ///< once, with the whole tree on screen
};

}  // namespace engine
