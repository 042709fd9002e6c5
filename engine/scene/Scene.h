#pragma once

#include "engine/scene/Node.h"

namespace engine {

/// A node as large as the screen.
class Layer : public Node {
public:
    static Layer* create() { return make<Layer>(); }
    bool init() override;
};

/// The root node that the director shows. In every frame, its update() runs first.
class Scene : public Node {
public:
    static Scene* create() { return make<Scene>(); }
    bool init() override;

    virtual void onShown() {}  ///< once, when the whole tree is on the screen
};

}  // namespace engine
