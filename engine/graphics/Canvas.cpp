#include "engine/graphics/Canvas.h"

#include "engine/graphics/Renderer.h"
#include "engine/scene/View.h"

#include <span>

namespace engine {

Canvas* Canvas::create(float width, float height) { return make<Canvas>(width, height); }

bool Canvas::init(float width, float height)
{
    const int columns = int(width), rows = int(height);
    Texture* texture = Texture::createTarget(columns, rows);
    if (!texture || !Sprite::init()) return false;
    setPicture(Picture::create(texture));
    setContentSize({float(columns), float(rows)});
    return true;
}

void Canvas::paint(std::vector<Node*> nodes) { nodes_.insert(nodes_.end(), nodes.begin(), nodes.end()); }

void Canvas::draw(Renderer& renderer)
{
    const bool fresh = context_ != View::getContext();
    if (fresh) painted_ = 0;
    if (fresh || painted_ < nodes_.size()) renderer.drawInto(getPicture()->getTexture(), std::span(nodes_).subspan(painted_), fresh);
    context_ = View::getContext();
    painted_ = nodes_.size();
    Sprite::draw(renderer);
}

}  // namespace engine
