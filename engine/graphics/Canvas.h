#pragma once

#include "engine/graphics/Sprite.h"

#include <vector>

namespace engine {

/// A texture into which other nodes are painted, shown like a sprite. It is transparent at first.
class Canvas : public Sprite {
public:
    static Canvas* create(float width, float height);
    bool init(float width, float height);

    void paint(std::vector<Node*> nodes);  ///< nodes without a parent, in this order; the origin is at the lower left
    void draw(Renderer& renderer) override;

private:
    std::vector<Hold<Node>> nodes_;
    std::size_t painted_ = 0;
    int context_ = 0;
};

}  // namespace engine
