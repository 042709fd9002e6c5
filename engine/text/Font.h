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

/// One font file, open for measuring and for drawing its glyphs.
class Typeface {
public:
    static std::shared_ptr<Typeface> open(const std::string& path, int index = 0);  ///< null when it is missing or broken
    static std::shared_ptr<Typeface> open(const std::vector<std::uint8_t>& file, int index = 0);
    ~Typeface();

    int getNumber() const { return number_; }  ///< never given twice, unlike an address
    unsigned getGlyph(char32_t letter) const;  ///< 0 when it has none
    float getAdvance(unsigned glyph) const;    ///< in font sizes, unhinted
    bool isBold() const;
    float getUnit() const { return unit_; }  ///< one unit of the file, in font sizes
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

/// A font file with its fallbacks: any letter that some installed font has can be shown.
class Font : public Object {
public:
    struct Letter {
        Typeface* face = nullptr;
        unsigned glyph = 0;
        float advance = 0;  ///< in font sizes
    };

    bool init(std::shared_ptr<Typeface> own);
    const Letter& getLetter(char32_t letter);  ///< from this font, the default one, any other, or the empty box

private:
    std::shared_ptr<Typeface> own_;
    std::unordered_map<char32_t, Letter> letters_;
};

/// The table of fonts by file, through the search paths.
class Fonts {
public:
    static Font* find(std::string_view file);     ///< the system's default font for an empty, missing or broken one
    static Typeface* findEmoji(char32_t letter);  ///< an installed font that has it in colour, or null

    /// Chinese, Japanese and Korean write the same letters differently: "zh-cn", "zh-tw", "ja", "ko" choose the installed font for them.
    static void setLanguage(std::string_view tag);
    static void clear();  ///< looks for the files again; labels keep the font that they hold
};

}  // namespace engine
