#pragma once

#include "engine/core/Object.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct FT_FaceRec_;
struct hb_blob_t;
struct hb_font_t;

namespace engine {

/// An open font file, for measuring and drawing its glyphs.
class Typeface {
public:
    static std::shared_ptr<Typeface> open(const std::string& path, int index = 0);  ///< null if it is missing or damaged
    static std::shared_ptr<Typeface> open(const std::vector<std::uint8_t>& file, int index = 0);
    ~Typeface();

    int getNumber() const { return number_; }  ///< unique forever, unlike an address
    unsigned getGlyph(char32_t letter) const;  ///< 0 if it has none
    float getAdvance(unsigned glyph) const;    ///< relative to the font size, unhinted
    bool isBold() const;
    float getUnit() const { return unit_; }  ///< the size of the file's unit, relative to the font size
    hb_font_t* getShaper() const { return shaper_; }
    FT_FaceRec_* getOutlines() const { return outlines_; }

private:
    Typeface() = default;
    static std::shared_ptr<Typeface> open(hb_blob_t* file, int index);

    int number_ = 0;
    float unit_ = 0;
    hb_blob_t* file_ = nullptr;
    hb_font_t* shaper_ = nullptr;
    FT_FaceRec_* outlines_ = nullptr;
};

/// A font file with fallbacks, so that it can show every letter that any installed font has.
class Font : public Object {
public:
    struct Letter {
        Typeface* face = nullptr;
        unsigned glyph = 0;
        float advance = 0;  ///< relative to the font size
    };

    bool init(std::shared_ptr<Typeface> own);
    const Letter& getLetter(char32_t letter);  ///< from this font, the default one, any other, or the empty box

private:
    std::shared_ptr<Typeface> own_;
    std::unordered_map<char32_t, Letter> letters_;
};

/// All fonts by file name, found through the search paths.
class Fonts {
public:
    static Font* find(std::string_view file);     ///< the system's default font if the name is empty, or the file missing or damaged
    static Typeface* findEmoji(char32_t letter);  ///< an installed font that has it in colour, or null

    /// The same letters look different in Chinese, Japanese and Korean. "zh-cn", "zh-tw", "ja" or "ko" selects the installed font for them.
    static void setLanguage(std::string_view tag);
    static void clear();  ///< files are searched again; existing labels keep their fonts
};

}  // namespace engine
