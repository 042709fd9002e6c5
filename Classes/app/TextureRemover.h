#pragma once

#include "engine/graphics/Texture.h"
#include "foundation/GameComponent.h"

#include <vector>

namespace custom::module {

/// Releases the textures that were handed to it when its node goes. Nothing here uses it yet.
class TextureRemover : public GameComponent {
public:
    static TextureRemover* create() { return engine::make<TextureRemover>(); }
    bool init() override;

    void serialize(engine::Texture* texture);  ///< one more to release
    void onRemove() override;

private:
    std::vector<engine::Hold<engine::Texture>> textures_;
};

}  // namespace custom::module
