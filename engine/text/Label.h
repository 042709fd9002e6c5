#pragma once

#include "engine/graphics/Drawable.h"
#include "engine/graphics/Pictures.h"

#include <memory>
#include <string>
#include <string_view>

namespace engine {

enum class AlignX { None, Left, Center, Right };
enum class AlignY { None, Top, Center, Bottom };

/// Shows text. Every line is 1.2 × the font size high, in every font and language.
class Label : public Drawable {
public:
    static Label* create(std::string_view text = {}, float fontSize = 20, std::string_view font = {});
    bool init() override;

    void setString(std::string_view text);
    void setMarkedText(std::string_view text);  ///< with colour marks: [#ffcc00]word[/]
    const std::string& getString() const;       ///< the text as set, with its marks
    bool isMarked() const;
    void setFont(std::string_view file);  ///< empty means the system's default font
    const std::string& getFont() const;
    void setFontSize(float size);
    float getFontSize() const;  ///< the actual size, after shrinking
    void setTextColor(Color color);

    /// The space for the text. It wraps at the width, and if the height is above 0, it shrinks to fit.
    void setArea(Size area);
    Size getArea() const;
    void setAlignment(AlignX x, AlignY y = AlignY::None);  ///< centred lines get similar lengths

    void setOutline(Color color, float width);
    void setShadow(Color color = Color::black, Vec2 offset = {2, -2});
    void setUnderline(bool on);
    void copy(const Label& other);  ///< text, font, area, alignment and look

    int getLetterCount() const;                   ///< number of letters, not bytes; accents belong to their letter
    int getLetterAt(float x) const;               ///< the letter before which a cursor would be
    std::size_t getLetterStart(int index) const;  ///< its first byte in the string

    Size getContentSize() const override;  ///< the size of the drawn text, even if it has an area
    Vec2 getShift() const override;
    Rect drawnBox() const override;
    void draw(Renderer& renderer) override;

    Label();

protected:
    ~Label() override;

private:
    void textChanged();
    void areaChanged();
    void lookChanged();

    struct Text;
    std::unique_ptr<Text> text_;
};

/// Shows characters that are cut from a picture.
class DigitLabel : public Drawable {
public:
    static DigitLabel* create(std::string_view text, std::string_view picture, Size cell, char first);
    bool init(std::string_view text, std::string_view picture, Size cell, char first);
    void setString(std::string_view text);
    const std::string& getString() const { return string_; }
    void draw(Renderer& renderer) override;

private:
    std::string string_;
    Hold<Picture> picture_;
    Size cell_;
    char first_ = '0';
};

}  // namespace engine
