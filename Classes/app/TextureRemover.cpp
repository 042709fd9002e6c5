#include "app/TextureRemover.h"

namespace custom::module {

bool TextureRemover::init()
{
    setName("TextureRemover");
    return GameComponent::init();
}

void TextureRemover::serialize(engine::Texture* texture)
{
    if (texture) textures_.push_back(texture);
}

void TextureRemover::onRemove()
{
    for (const auto& texture : textures_) engine::Textures::forget(texture);
    textures_.clear();
    GameComponent::onRemove();
}

}  // namespace custom::module
