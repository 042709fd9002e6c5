/*
 * Makes layers and scenes fill the visible area, positioned by their lower left corner but scaled
 * and rotated about their centre.
 */
#include "engine/scene/Scene.h"

#include "engine/scene/View.h"

namespace engine {

namespace {

bool coverScreen(Node& node)
{
    node.setPositionByAnchor(false);
    node.setAnchorPoint({0.5f, 0.5f});
    node.setContentSize(View::getVisible().size());
    return true;
}

}  // namespace

bool Layer::init() { return coverScreen(*this); }
bool Scene::init() { return coverScreen(*this); }

}  // namespace engine
