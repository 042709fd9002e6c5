#pragma once

#include "engine/scene/Node.h"

namespace engine {

/// Shows its children only where a shape's picture is opaque. The shape's own opacity, colour and visibility don't matter.
class Mask : public Node {
public:
    static Mask* create(Node* shape = nullptr, float threshold = 0);
    bool init(Node* shape, float threshold);

    void setShape(Node* shape, float threshold = 0);  ///< its position is in the mask's space, even if it has another parent
    void drawTree(Renderer& renderer) override;

private:
    Hold<Node> shape_;
    float threshold_ = 0;
};

}  // namespace engine
