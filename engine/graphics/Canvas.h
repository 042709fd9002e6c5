#pragma once

#include "engine/graphics/Sprite.h"

#include <vector>

namespace engine {

/// A texture that other nodes are painted into, shown like a sprite. Starts clear.
class Canvas : public Sprite {
public:
    static Canvas* create(float width, float height);
    bool init(float width, float height);

    void paint(std::vector<Node*> nodes);  ///< nodes in no tree, in order, the origin at the lower left
    void draw(Renderer& renderer) override;

private:
    std::vector<Hold<Node>> nodes_;
    std::size_t painted_ = 0;
    int context_ = 0;
};

}  // namespace engine
