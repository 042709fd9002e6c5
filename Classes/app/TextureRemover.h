#pragma once

#include "engine/graphics/Texture.h"
#include "foundation/GameComponent.h"

#include <vector>

namespace custom::module {

/// Releases its textures when its node is destroyed. Nothing uses it yet.
class TextureRemover : public GameComponent {
public:
    static TextureRemover* create() { return engine::make<TextureRemover>(); }
    bool init() override;

    void serialize(engine::Texture* texture);  ///< adds a texture to release
    void onRemove() override;

private:
    std::vector<engine::Hold<engine::Texture>> textures_;
};

}  // namespace custom::module
