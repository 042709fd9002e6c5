#include "engine/graphics/Renderer.h"

#include "engine/core/Pending.h"

namespace engine {

void Node::drawTree(Renderer&) { PENDING("the walk over the tree"); }

}  // namespace engine
