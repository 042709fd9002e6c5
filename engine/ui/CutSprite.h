#pragma once

#include "engine/graphics/Sprite.h"

namespace engine {

/// A sprite that only shows a part of its width, for the fill of bars and sliders.
class CutSprite : public Sprite {
public:
    static CutSprite* create() { return make<CutSprite>(); }

    void setShare(float share, bool fromRight = false);
    void draw(Renderer& renderer) override;

private:
    float share_ = 1;
    bool fromRight_ = false;
};

}  // namespace engine
