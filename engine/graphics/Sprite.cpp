#include "engine/graphics/Sprite.h"

#include "engine/graphics/Renderer.h"

#include <algorithm>
#include <array>

namespace engine {

namespace {

/// One axis of a picture: the positions of its parts when it is stretched. Counted from the left or the top.
struct Axis {
    float full = 0;    ///< natural length
    float length = 0;  ///< wanted length
    float first = 0;   ///< ends that keep their length
    float last = 0;

    void slice(float from, float extent)
    {
        if (full <= 0) return;
        float begin = std::clamp(from, 0.f, full), end = std::clamp(from + extent, 0.f, full);
        if (end <= begin) {
            begin = std::max(full / 2 - 0.5f, 0.f);
            end = std::min(full / 2 + 0.5f, full);
        }
        first = begin;
        last = full - end;
    }

    /// Converts a position in the picture to one in the node. If the ends don't fit, they shrink in proportion until they meet.
    float operator()(float at) const
    {
        if (full <= 0) return 0;
        const float ends = first + last;
        const float shrink = ends > length && ends > 0 ? length / ends : 1;
        if (at <= first) return first > 0 ? at * shrink : 0;
        if (at >= full - last) return length - (full - at) * shrink;
        return first * shrink + (at - first) * (length - ends * shrink) / (full - ends);
    }
};

/// Up to four lines across the drawn part of a picture, with their positions in the texture.
struct Lines {
    std::array<float, 4> at{};
    std::array<float, 4> texture{};
    int count = 0;

    Lines(const Axis& axis, float from, float extent, float textureFrom, float textureExtent, bool flipped)
    {
        const float stops[] = {from, axis.first, axis.full - axis.last, from + extent};
        for (int i = 0; i < 4; ++i) {
            const bool inner = i == 1 || i == 2;
            if (inner && (stops[i] <= from || stops[i] >= from + extent || (count && stops[i] <= stops[i - 1]))) continue;
            const float place = axis(stops[i]);
            at[count] = flipped ? axis.length - place : place;
            texture[count] = textureFrom + (stops[i] - from) / extent * textureExtent;
            ++count;
        }
    }
};

}  // namespace

Sprite* Sprite::create() { return make<Sprite>(); }

Sprite* Sprite::create(std::string_view picture)
{
    auto* sprite = make<Sprite>();
    sprite->setPicture(picture);
    return sprite;
}

Sprite* Sprite::create(Picture* picture)
{
    auto* sprite = make<Sprite>();
    sprite->setPicture(picture);
    return sprite;
}

bool Sprite::init()
{
    setAnchorPoint({0.5f, 0.5f});
    return true;
}

void Sprite::setPicture(std::string_view name)
{
    setPicture(Pictures::find(name));
    // Screens divide by the widths of pictures, so a missing picture has a size of one point.
    if (!picture_ && !name.empty()) setContentSize({1, 1});
}

void Sprite::setPicture(Picture* picture)
{
    picture_ = picture;
    setContentSize(picture ? picture->getSize() : Size{});
    markChanged();
}

void Sprite::setSlices(Rect middle) { slices_ = middle; }
void Sprite::clearSlices() { slices_.reset(); }

void Sprite::setFlipped(bool x, bool y)
{
    flippedX_ = x;
    flippedY_ = y;
}

void Sprite::draw(Renderer& renderer)
{
    if (!picture_) return;
    const Size full = picture_->getSize(), size = getContentSize();
    Axis across{full.width, size.width}, down{full.height, size.height};
    if (slices_) {
        const Rect middle = *slices_ == Rect() ? Rect(full.width / 3, full.height / 3, full.width / 3, full.height / 3) : *slices_;
        across.slice(middle.x, middle.width);
        down.slice(middle.y, middle.height);
    }
    const Rect place = picture_->getPlace(), texture = picture_->getTextureRect();
    const Lines columns(across, place.x, place.width, texture.x, texture.width, flippedX_);
    const Lines rows(down, place.y, place.height, texture.y, texture.height, flippedY_);

    std::array<Vertex, 16> corners;
    std::array<std::uint16_t, 54> triangles;
    std::size_t corner = 0, index = 0;
    for (int row = 0; row < rows.count; ++row) {
        for (int column = 0; column < columns.count; ++column, ++corner) {
            corners[corner] = {{columns.at[column], size.height - rows.at[row]}, {columns.texture[column], rows.texture[row]}};
            if (row == 0 || column == 0) continue;
            const auto above = std::uint16_t(corner - columns.count), here = std::uint16_t(corner);
            for (const int each : {above - 1, int(above), here - 1, int(above), int(here), here - 1})
                triangles[index++] = std::uint16_t(each);
        }
    }
    renderer.add(paintWith(picture_->getTexture()), {corners.data(), corner}, {triangles.data(), index});
}

}  // namespace engine
