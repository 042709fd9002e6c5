#include "engine/graphics/Mask.h"

#include "engine/graphics/Renderer.h"

namespace engine {

Mask* Mask::create(Node* shape, float threshold) { return make<Mask>(shape, threshold); }

bool Mask::init(Node* shape, float threshold)
{
    setShape(shape, threshold);
    return true;
}

void Mask::setShape(Node* shape, float threshold)
{
    shape_ = shape;
    threshold_ = threshold;
}

void Mask::drawTree(Renderer& renderer)
{
    renderer.pushMask(shape_, threshold_);
    Node::drawTree(renderer);
    renderer.popMask();
}

}  // namespace engine
