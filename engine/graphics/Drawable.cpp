#include "engine/graphics/Drawable.h"

#include "engine/graphics/Renderer.h"

namespace engine {

void Drawable::setShader(Shader* shader)
{
    shader_ = shader;
    for (Node* part : getDrawnChildren())
        if (part->isOwnChild()) engine::setShader(part, shader);
}

Paint Drawable::paintWith(Texture* texture) const { return {texture, blend_, shader_, true}; }

}  // namespace engine
