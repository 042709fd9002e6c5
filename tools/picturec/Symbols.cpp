#include "tools/picturec/Symbols.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ft.h>

#include <cstring>
#include <map>
#include <mutex>
#include <stdexcept>

namespace {

std::string emojiFontFile()
{
    static std::mutex mutex;
    const std::lock_guard lock(mutex);
    FcPattern* pattern = FcNameParse(reinterpret_cast<const FcChar8*>("Noto Color Emoji"));
    FcConfigSubstitute(nullptr, pattern, FcMatchPattern);
    FcDefaultSubstitute(pattern);
    FcResult result;
    FcPattern* match = FcFontMatch(nullptr, pattern, &result);
    FcChar8* file = nullptr;
    std::string path;
    if (match && FcPatternGetString(match, FC_FILE, 0, &file) == FcResultMatch) path = reinterpret_cast<const char*>(file);
    if (match) FcPatternDestroy(match);
    FcPatternDestroy(pattern);
    if (path.find("Emoji") == std::string::npos) throw std::runtime_error("the package fonts-noto-color-emoji is missing");
    return path;
}

class EmojiFont {
public:
    EmojiFont()
    {
        FT_Init_FreeType(&library_);
        if (FT_New_Face(library_, emojiFontFile().c_str(), 0, &face_) != 0 || FT_Select_Size(face_, 0) != 0)
            throw std::runtime_error("the emoji font can't be read");
        font_ = hb_ft_font_create_referenced(face_);
    }
    ~EmojiFont()
    {
        for (const auto& [symbol, picture] : pictures_) cairo_surface_destroy(picture);
        hb_font_destroy(font_);
        FT_Done_Face(face_);
        FT_Done_FreeType(library_);
    }

    cairo_surface_t* picture(const std::string& symbol)
    {
        cairo_surface_t*& picture = pictures_[symbol];
        if (!picture) picture = draw(symbol);
        return picture;
    }

private:
    /// Several letters may make one emoji: a person, a joiner and a tool.
    unsigned glyph(const std::string& symbol) const
    {
        hb_buffer_t* buffer = hb_buffer_create();
        hb_buffer_add_utf8(buffer, symbol.c_str(), -1, 0, -1);
        hb_buffer_guess_segment_properties(buffer);
        hb_shape(font_, buffer, nullptr, 0);
        unsigned count = 0;
        const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
        const unsigned result = count ? glyphs[0].codepoint : 0;
        hb_buffer_destroy(buffer);
        if (!result) throw std::runtime_error("the emoji font has no " + symbol);
        return result;
    }

    cairo_surface_t* draw(const std::string& symbol) const
    {
        if (FT_Load_Glyph(face_, glyph(symbol), FT_LOAD_COLOR) != 0 || face_->glyph->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA)
            throw std::runtime_error("the emoji font has no picture of " + symbol);
        const FT_Bitmap& bitmap = face_->glyph->bitmap;
        const auto isRowClear = [&](unsigned row) {
            for (unsigned x = 0; x < bitmap.width; ++x) {
                if (bitmap.buffer[row * bitmap.pitch + 4 * x + 3] > 8) return false;
            }
            return true;
        };
        const auto isColumnClear = [&](unsigned column) {
            for (unsigned y = 0; y < bitmap.rows; ++y) {
                if (bitmap.buffer[y * bitmap.pitch + 4 * column + 3] > 8) return false;
            }
            return true;
        };
        unsigned top = 0, bottom = bitmap.rows, left = 0, right = bitmap.width;
        while (top + 1 < bottom && isRowClear(top)) ++top;
        while (top + 1 < bottom && isRowClear(bottom - 1)) --bottom;
        while (left + 1 < right && isColumnClear(left)) ++left;
        while (left + 1 < right && isColumnClear(right - 1)) --right;

        cairo_surface_t* picture =
            cairo_image_surface_create(CAIRO_FORMAT_ARGB32, static_cast<int>(right - left), static_cast<int>(bottom - top));
        unsigned char* target = cairo_image_surface_get_data(picture);
        const int stride = cairo_image_surface_get_stride(picture);
        for (unsigned y = top; y < bottom; ++y)
            std::memcpy(target + (y - top) * stride, bitmap.buffer + y * bitmap.pitch + 4 * left, 4 * (right - left));
        cairo_surface_mark_dirty(picture);
        return picture;
    }

    FT_Library library_ = nullptr;
    FT_Face face_ = nullptr;
    hb_font_t* font_ = nullptr;
    std::map<std::string, cairo_surface_t*> pictures_;
};

}  // namespace

cairo_surface_t* symbolPicture(const std::string& symbol)
{
    thread_local EmojiFont font;
    return font.picture(symbol);
}
