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
    const std::string& getString() const;       ///< as it was set
    bool isMarked() const;
    void setFont(std::string_view file);  ///< empty is the system's default font
    const std::string& getFont() const;
    void setFontSize(float size);
    float getFontSize() const;  ///< the size in use, after shrinking
    void setTextColor(Color color);

    /// The room that the text may take. It wraps at the width; with a height above 0 it shrinks to fit.
    void setArea(Size area);
    Size getArea() const;
    void setAlignment(AlignX x, AlignY y = AlignY::None);  ///< centred lines are alike in length

    void setOutline(Color color, float width);
    void setShadow(Color color = Color::black, Vec2 offset = {2, -2});
    void setUnderline(bool on);
    void copy(const Label& other);  ///< text, font, area, alignment and look

    int getLetterCount() const;                   ///< letters with their marks, not bytes
    int getLetterAt(float x) const;               ///< the letter before which a cursor would stand
    std::size_t getLetterStart(int index) const;  ///< its first byte in the string

    Size getContentSize() const override;  ///< the extent of the drawn text, with an area too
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

/// Writes characters cut from a picture strip.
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
