#include "engine/text/GlyphPages.h"

#include "engine/graphics/Renderer.h"
#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr int kPageSide = 1024;
constexpr std::size_t kPages = 4;
constexpr int kSizes[] = {16, 24, 32, 48, 64, 96, 128, 192};

/// A glyph's picture from the library, with its pixel size and its position relative to the pen.
struct Bitmap {
    int width = 0, height = 0;
    int left = 0, top = 0;
    float pixels = 0;                  ///< the font size that it was drawn for
    std::vector<std::uint8_t> colors;  ///< premultiplied RGBA
};

Bitmap convert(const FT_Bitmap& source, int left, int top, float pixels)
{
    Bitmap bitmap{int(source.width), int(source.rows), left, top, pixels, {}};
    bitmap.colors.reserve(std::size_t(bitmap.width) * bitmap.height * 4);
    for (int y = 0; y < bitmap.height; ++y) {
        const std::uint8_t* row = source.buffer + std::ptrdiff_t(y) * source.pitch;
        for (int x = 0; x < bitmap.width; ++x) {
            if (source.pixel_mode == FT_PIXEL_MODE_BGRA) {
                for (const int channel : {2, 1, 0, 3}) bitmap.colors.push_back(row[4 * x + channel]);
                continue;
            }
            const std::uint8_t cover =
                source.pixel_mode == FT_PIXEL_MODE_MONO ? std::uint8_t(row[x / 8] & (0x80 >> x % 8) ? 255 : 0) : row[x];
            bitmap.colors.insert(bitmap.colors.end(), 4, cover);
        }
    }
    return bitmap;
}

/// Halves the size. Each pixel is the average of four.
Bitmap halve(const Bitmap& source)
{
    Bitmap half{source.width / 2, source.height / 2, source.left / 2, source.top / 2, source.pixels / 2, {}};
    for (int y = 0; y < half.height; ++y) {
        for (int x = 0; x < half.width * 4; ++x) {
            const std::size_t at = (std::size_t(2 * y) * source.width + 2 * (x / 4)) * 4 + x % 4,
                              below = at + std::size_t(source.width) * 4;
            half.colors.push_back(
                std::uint8_t((source.colors[at] + source.colors[at + 4] + source.colors[below] + source.colors[below + 4] + 2) / 4));
        }
    }
    return half;
}

/// Emoji fonts contain pictures in a single size, and no outlines.
Bitmap drawFixed(FT_Face face, unsigned glyph, int pixels)
{
    if (face->num_fixed_sizes == 0 || FT_Select_Size(face, 0) != 0 || FT_Load_Glyph(face, glyph, FT_LOAD_COLOR | FT_LOAD_RENDER) != 0)
        return {};
    Bitmap bitmap = convert(face->glyph->bitmap, face->glyph->bitmap_left, face->glyph->bitmap_top, float(face->size->metrics.y_ppem));
    while (bitmap.pixels >= 2 * float(pixels) && bitmap.width > 1 && bitmap.height > 1) bitmap = halve(bitmap);
    return bitmap;
}

Bitmap drawGrown(FT_Face face, int pixels, int outline)
{
    static FT_Stroker stroker = nullptr;
    if (!stroker && FT_Stroker_New(face->glyph->library, &stroker) != 0) return {};
    FT_Stroker_Set(stroker, outline, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph glyph = nullptr;
    if (FT_Get_Glyph(face->glyph, &glyph) != 0) return {};
    Bitmap bitmap;
    if (FT_Glyph_StrokeBorder(&glyph, stroker, 0, 1) == 0 && FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, 1) == 0) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        bitmap = convert(drawn->bitmap, drawn->left, drawn->top, float(pixels));
    }
    FT_Done_Glyph(glyph);
    return bitmap;
}

Bitmap drawGlyph(FT_Face face, unsigned glyph, int pixels, int outline)
{
    if (!FT_IS_SCALABLE(face)) return outline ? Bitmap() : drawFixed(face, glyph, pixels);
    if (FT_Set_Pixel_Sizes(face, 0, FT_UInt(pixels)) != 0 || FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0)
        return {};
    if (outline) return drawGrown(face, pixels, outline);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0) return {};
    return convert(face->glyph->bitmap, face->glyph->bitmap_left, face->glyph->bitmap_top, float(pixels));
}

}  // namespace

GlyphPages& GlyphPages::getInstance()
{
    static auto& one = *new GlyphPages;
    return one;
}

int GlyphPages::chooseSize(float wanted, int present)
{
    if (present && wanted <= float(present) && wanted >= float(present) / 2) return present;
    const auto* size = std::find_if(std::begin(kSizes), std::end(kSizes), [wanted](int each) { return float(each) >= wanted; });
    return size == std::end(kSizes) ? kSizes[std::size(kSizes) - 1] : *size;
}

std::size_t GlyphPages::KeyHash::operator()(const Key& key) const
{
    return std::hash<std::uint64_t>()(std::uint64_t(key.face) << 48 ^ std::uint64_t(key.glyph) << 24 ^ std::uint64_t(key.outline) << 8 ^
                                      key.pixels);
}

const GlyphPages::Image& GlyphPages::get(const Typeface& face, unsigned glyph, int pixels, float outline)
{
    const Key key{face.getNumber(), glyph, std::uint16_t(pixels), std::uint16_t(std::clamp(outline * float(pixels) * 64, 0.f, 65535.f))};
    if (const auto known = cells_.find(key); known != cells_.end()) return known->second.image;

    if (!oldPages_.empty() && Renderer::getFrame() > firstFrame_ + 1) {
        oldPages_.clear();
        oldCells_.clear();
    }
    if (const auto old = oldCells_.find(key); old != oldCells_.end()) {
        Cell cell = old->second;
        if (Texture* before = cell.image.page) {
            const int x = cell.x, y = cell.y;
            takeRoom(cell);
            cell.image.page->copy(*before, x, y, cell.x, cell.y, cell.width, cell.height);
        }
        return cells_.insert_or_assign(key, cell).first->second.image;
    }

    const Bitmap bitmap = drawGlyph(face.getOutlines(), glyph, pixels, key.outline);
    Cell cell;
    if (bitmap.width > 0 && bitmap.height > 0 && bitmap.width <= kPageSide - 2 && bitmap.height <= kPageSide - 2) {
        // A transparent pixel all around keeps edges smooth, and hides the neighbours on the page.
        cell.width = bitmap.width + 2;
        cell.height = bitmap.height + 2;
        takeRoom(cell);
        cell.image.page->write(cell.x + 1, cell.y + 1, bitmap.width, bitmap.height, bitmap.colors.data());
        cell.image.colored = !FT_IS_SCALABLE(face.getOutlines());
        cell.image.place = {float(bitmap.left - 1) / bitmap.pixels, float(bitmap.top - bitmap.height - 1) / bitmap.pixels,
                            float(cell.width) / bitmap.pixels, float(cell.height) / bitmap.pixels};
    }
    return cells_.insert_or_assign(key, cell).first->second.image;
}

/// Finds space for a cell. Cells are arranged in rows from the top of a page.
void GlyphPages::takeRoom(Cell& cell)
{
    if (shelfX_ + cell.width > kPageSide) {
        shelfX_ = 0;
        shelfY_ += shelfHeight_;
        shelfHeight_ = 0;
    }
    if (pages_.empty() || shelfY_ + cell.height > kPageSide) addPage();
    cell.x = shelfX_;
    cell.y = shelfY_;
    shelfX_ += cell.width;
    shelfHeight_ = std::max(shelfHeight_, cell.height);
    constexpr float kSide = kPageSide;
    cell.image.page = pages_.back();
    cell.image.texture = {float(cell.x) / kSide, float(cell.y) / kSide, float(cell.width) / kSide, float(cell.height) / kSide};
}

void GlyphPages::addPage()
{
    const int frame = Renderer::getFrame();
    // Glyphs that are still visible move to new pages when they are drawn; the others disappear with the old pages.
    // If the pages were filled in a single frame, all of them are needed, so there must be more.
    if (pages_.size() >= kPages && frame > firstFrame_ + 1) {
        oldPages_ = std::exchange(pages_, {});
        oldCells_ = std::exchange(cells_, {});
        firstFrame_ = frame;
        ++generation_;
    }
    pages_.push_back(Texture::create(kPageSide, kPageSide, std::vector<std::uint8_t>(std::size_t(kPageSide) * kPageSide * 4)));
    shelfX_ = shelfY_ = shelfHeight_ = 0;
}

}  // namespace engine
