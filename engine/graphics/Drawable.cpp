#include "engine/graphics/Drawable.h"

#include "engine/graphics/Renderer.h"

namespace engine {

Paint Drawable::paintWith(Texture* texture) const { return {texture, blend_, shader_, true}; }

}  // namespace engine
