#include "engine/core/Numbers.h"
#include "engine/graphics/Pictures.h"
#include "engine/graphics/Renderer.h"
#include "engine/text/Label.h"

namespace engine {

DigitLabel* DigitLabel::create(std::string_view text, std::string_view picture, Size cell, char first)
{
    return make<DigitLabel>(text, picture, cell, first);
}

bool DigitLabel::init(std::string_view text, std::string_view picture, Size cell, char first)
{
    setAnchorPoint({0.5f, 0.5f});
    picture_ = Pictures::find(picture);
    cell_ = cell;
    first_ = first;
    setString(text);
    return cell.width > 0 && cell.height > 0;
}

void DigitLabel::setString(std::string_view text)
{
    string_ = text;
    setContentSize({cell_.width * float(text.size()), cell_.height});
}

void DigitLabel::draw(Renderer& renderer)
{
    if (!picture_) return;
    const Rect strip = picture_->getTextureRect();
    const Size size = picture_->getSize();
    const int columns = clampTo<int>(size.width / cell_.width + 0.01f), rows = clampTo<int>(size.height / cell_.height + 0.01f);
    const Size share{strip.width * cell_.width / size.width, strip.height * cell_.height / size.height};
    for (std::size_t i = 0; i < string_.size(); ++i) {
        const int cell = string_[i] - first_;
        if (cell < 0 || columns == 0 || cell / columns >= rows) continue;
        const Vec2 from{strip.x + share.width * float(cell % columns), strip.y + share.height * float(cell / columns)};
        const Vec2 to = from + Vec2{share.width, share.height};
        const float left = cell_.width * float(i), right = left + cell_.width;
        const Vertex corners[4] = {
            {{left, 0}, {from.x, to.y}}, {{right, 0}, to}, {{right, cell_.height}, {to.x, from.y}}, {{left, cell_.height}, from}};
        renderer.add(paintWith(picture_->getTexture()), corners);
    }
}

}  // namespace engine
