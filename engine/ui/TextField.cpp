#include "engine/ui/TextField.h"

#include <algorithm>

namespace engine {

namespace {

constexpr std::string_view kCursor = "|";

bool startsLetter(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) != 0x80; }

int lettersIn(std::string_view text) { return int(std::count_if(text.begin(), text.end(), startsLetter)); }

/// The first byte of a letter; the end if there are fewer letters.
std::size_t byteOf(std::string_view text, int letter)
{
    std::size_t byte = 0;
    for (; byte < text.size(); ++byte)
        if (startsLetter(text[byte]) && letter-- == 0) break;
    return byte;
}

}  // namespace

TextField* TextField::create(std::string_view placeholder, float fontSize, std::string_view font)
{
    auto* field = make<TextField>();
    field->setFont(font);
    field->setFontSize(fontSize);
    field->setPlaceholder(placeholder);
    return field;
}

bool TextField::init()
{
    Widget::init();
    label_ = Label::create();
    label_->setAnchorPoint({0, 0});
    addLook(label_);
    setTouchEnabled(true);
    return true;
}

void TextField::setString(std::string_view text)
{
    string_ = text;
    cursor_ = getLetterCount();
    showText();
}

int TextField::getLetterCount() const { return lettersIn(string_); }

void TextField::setPlaceholder(std::string_view text)
{
    placeholder_ = text;
    showText();
}

void TextField::setPlaceholderColor(Color color)
{
    placeholderColor_ = color;
    showText();
}

void TextField::setTextColor(Color color)
{
    textColor_ = color;
    showText();
}

void TextField::setFont(std::string_view file)
{
    label_->setFont(file);
    placeLabel();
}

void TextField::setFontSize(float size)
{
    fontSize_ = size;
    label_->setFontSize(size);
    placeLabel();
}

void TextField::setAlignment(AlignX x, AlignY y)
{
    alignX_ = x;
    alignY_ = y;
    placeLabel();
}

void TextField::setMaxLength(int letters) { maxLength_ = letters; }

void TextField::setContentSize(Size size)
{
    ownSize_ = size;
    Widget::setContentSize(size);
    if (label_) placeLabel();
}

// The label has one line, and shrinks if the text is too long.
void TextField::placeLabel()
{
    if (!ownSize_) return Widget::setContentSize(label_->getContentSize());
    const float line = fontSize_ * 1.2f;
    label_->setArea({ownSize_->width, line});
    label_->setAlignment(alignX_, AlignY::Center);
    const float room = ownSize_->height - line;
    label_->setPosition(0, alignY_ == AlignY::Top ? room : alignY_ == AlignY::Bottom ? 0 : room / 2);
}

void TextField::showText()
{
    const bool hasText = !string_.empty() || !composing_.empty();
    if (hasText || isEditing()) {
        std::string shown = string_;
        shown.insert(byteOf(shown, cursor_), composing_ + std::string(isEditing() ? kCursor : ""));
        label_->setString(shown);
        label_->setTextColor(textColor_);
    } else {
        label_->setString(placeholder_);
        label_->setTextColor(placeholderColor_);
    }
    placeLabel();
}

// Editing.

bool TextField::isEditing() const { return TextInput::current() == this; }

void TextField::beginEditing()
{
    if (isEditing()) return;
    TextInput::begin(this);
    cursor_ = getLetterCount();
    showText();
    listener_(this, Event::Attached);
}

bool TextField::endEditing() { return TextInput::end(this); }

void TextField::inputEnded()
{
    composing_.clear();
    showText();
    listener_(this, Event::Detached);
}

void TextField::onExit()
{
    if (isEditing()) {
        TextInput::drop(this);
        composing_.clear();
        showText();
    }
    Widget::onExit();
}

void TextField::onTouchEnded(const Touch& touch)
{
    Widget::onTouchEnded(touch);
    if (!isOnScene()) return;
    if (isEditing())
        setCursorAt(touch.getPosition());
    else
        beginEditing();
}

void TextField::inputText(std::string_view text)
{
    composing_.clear();
    std::string typed(text);
    std::erase_if(typed, [](char letter) { return letter == '\n' || letter == '\r'; });
    if (maxLength_ > 0) typed.resize(byteOf(typed, std::max(0, maxLength_ - getLetterCount())));
    string_.insert(byteOf(string_, cursor_), typed);
    cursor_ += lettersIn(typed);
    showText();
}

void TextField::inputComposing(std::string_view text)
{
    composing_ = text;
    showText();
}

void TextField::inputDelete()
{
    if (cursor_ == 0) return;
    const std::size_t from = byteOf(string_, cursor_ - 1);
    string_.erase(from, byteOf(string_, cursor_) - from);
    --cursor_;
    showText();
}

void TextField::inputReturn() { endEditing(); }

void TextField::setCursor(int letter)
{
    cursor_ = std::clamp(letter, 0, getLetterCount());
    showText();
}

void TextField::setCursorAt(Vec2 worldPoint)
{
    if (string_.empty()) return;
    label_->setString(string_);  // without the cursor, which would count as a letter
    const int letter = label_->getLetterAt(label_->toLocal(worldPoint).x);
    // The label counts a letter and its accents as one.
    setCursor(lettersIn(std::string_view(string_).substr(0, label_->getLetterStart(letter))));
}

void TextField::copyFrom(const Widget& other)
{
    const auto& field = static_cast<const TextField&>(other);
    label_->copy(*field.label_);
    placeholder_ = field.placeholder_;
    placeholderColor_ = field.placeholderColor_;
    textColor_ = field.textColor_;
    fontSize_ = field.fontSize_;
    alignX_ = field.alignX_;
    alignY_ = field.alignY_;
    maxLength_ = field.maxLength_;
    setString(field.string_);
    Widget::copyFrom(other);
    ownSize_ = field.ownSize_;
    placeLabel();
}

}  // namespace engine
