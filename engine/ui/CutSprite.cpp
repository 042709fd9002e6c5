#include "engine/ui/CutSprite.h"

#include "engine/graphics/Renderer.h"

namespace engine {

void CutSprite::setShare(float share, bool fromRight)
{
    share_ = share;
    fromRight_ = fromRight;
}

void CutSprite::draw(Renderer& renderer)
{
    const Picture* picture = getPicture();
    if (!picture || share_ <= 0) return;
    if (share_ >= 1) return Sprite::draw(renderer);
    const auto [width, height] = getContentSize();
    const float from = fromRight_ ? width * (1 - share_) : 0, to = fromRight_ ? width : width * share_;
    if (hasSlices() || isFlippedX() || isFlippedY()) {
        renderer.pushClip({from, 0, to - from, height});
        Sprite::draw(renderer);
        return renderer.popClip();
    }

    // The rectangle is cut here, so that it can be drawn in the same call as its neighbours.
    const Rect place = picture->getPlace(), texture = picture->getTextureRect();
    const float scaleX = width / picture->getSize().width, scaleY = height / picture->getSize().height;
    const float left = place.x * scaleX, full = place.width * scaleX;
    const float cutLeft = std::max(left, from), cutRight = std::min(left + full, to);
    if (cutRight <= cutLeft) return;
    const float top = height - place.y * scaleY, bottom = top - place.height * scaleY;
    const auto across = [&](float x) { return texture.x + (x - left) / full * texture.width; };
    const Vertex corners[4] = {{{cutLeft, bottom}, {across(cutLeft), texture.maxY()}},
                               {{cutRight, bottom}, {across(cutRight), texture.maxY()}},
                               {{cutRight, top}, {across(cutRight), texture.y}},
                               {{cutLeft, top}, {across(cutLeft), texture.y}}};
    renderer.add(paintWith(picture->getTexture()), corners);
}

}  // namespace engine
