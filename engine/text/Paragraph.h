#pragma once

#include "engine/core/Color.h"
#include "engine/text/Font.h"

#include <optional>
#include <span>
#include <string_view>
#include <vector>

struct hb_buffer_t;

namespace engine {

/// A text, converted to glyphs and broken into lines. All lengths are relative to the font size, so that
/// the text needn't be shaped again for another size.
class Paragraph {
public:
    struct Glyph {
        Typeface* face = nullptr;
        unsigned id = 0;
        float x = 0;  ///< from the beginning of its letter
        float y = 0;
    };

    enum class Kind : std::uint8_t { Plain, Blank, Break, Loose, Closing };  ///< Loose: a line may end on either side

    struct Letter {
        std::uint32_t start = 0;  ///< its first byte in the text
        std::uint32_t firstGlyph = 0;
        std::uint16_t glyphs = 0;
        Kind kind = Kind::Plain;
        bool opens = false;  ///< a line can't end after it
        float tie = 0;       ///< how closely it belongs to the next letter
        float advance = 0;
        bool leftwards = false;  ///< belongs to a right-to-left script
        bool isKatakana = false;
    };

    struct Line {
        std::size_t begin = 0, end = 0;  ///< letters
        float width = 0;
    };

    void shape(Font& font, std::string_view text);
    void wrap(float width);  ///< 0 only breaks at line breaks
    /// To be called after wrap(): keeps the number of lines, but breaks them between phrases. Centred lines get similar lengths. Others are
    /// filled, but none has only the last letter of a word.
    void balance(float width, bool isCentred);
    bool hasWordWider(float width) const;
    std::vector<std::size_t> fromLeft(const Line& line) const;  ///< the line's letters, in the order on the screen

    const std::vector<Letter>& getLetters() const { return letters_; }
    const std::vector<Glyph>& getGlyphs() const { return glyphs_; }
    const std::vector<Line>& getLines() const { return lines_; }
    float getWidth() const { return width_; }

private:
    void shapeWord(Font& font, std::string_view text, std::size_t begin, std::size_t end);
    void addShaped(Typeface& face, std::string_view text, hb_buffer_t* buffer);
    void addPlain(const Font::Letter& letter, std::size_t start, char32_t code);
    std::size_t takeLine(std::size_t begin, float limit);  ///< returns the first letter of the next line
    void addLine(std::size_t begin, std::size_t end);
    Line lineOf(std::size_t begin, std::size_t end) const;
    void balanceLines(std::span<Line> lines, float limit, bool isCentred) const;
    bool mayBreakBefore(std::size_t letter) const;
    float tieBefore(std::size_t letter) const;
    float widthOfWord(std::size_t last) const;

    std::vector<Letter> letters_;
    std::vector<Glyph> glyphs_;
    std::vector<Line> lines_;
    float width_ = 0;
};

}  // namespace engine
