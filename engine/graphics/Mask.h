#pragma once

#include "engine/scene/Node.h"

namespace engine {

/// Its children show only where a shape's picture is opaque. The shape's own opacity, colour and visibility play no part.
class Mask : public Node {
public:
    static Mask* create(Node* shape = nullptr, float threshold = 0);
    bool init(Node* shape, float threshold);

    void setShape(Node* shape, float threshold = 0);  ///< placed in the mask's space by its own position, whoever its parent is
    void drawTree(Renderer& renderer) override;

private:
    Hold<Node> shape_;
    float threshold_ = 0;
};

}  // namespace engine
