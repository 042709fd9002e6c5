#pragma once

#include "engine/text/Label.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Widget.h"

namespace engine {

/// A text field with one line. It is as large as its text until it gets a size.
class TextField : public Widget, public TextInputClient {
public:
    enum class Event { Attached, Detached };

    static TextField* create(std::string_view placeholder = {}, float fontSize = 20, std::string_view font = {});
    bool init() override;

    virtual void setString(std::string_view text);
    const std::string& getString() const { return string_; }
    int getLetterCount() const;
    void setPlaceholder(std::string_view text);
    void setPlaceholderColor(Color color);
    void setTextColor(Color color);
    void setFont(std::string_view file);
    void setFontSize(float size);
    float getFontSize() const { return fontSize_; }
    void setAlignment(AlignX x, AlignY y = AlignY::Center);  ///< inside its size; left and centre by default
    void setMaxLength(int letters);                          ///< only limits typing; off by default

    virtual void beginEditing();  ///< works even if touches are off
    virtual bool endEditing();    ///< returns whether it was being edited
    bool isEditing() const;
    void onEdit(Callback<void(TextField*, Event)> listener) { listener_ = std::move(listener); }

    void setCursor(int letter);
    void setCursorAt(Vec2 worldPoint);
    int getCursor() const { return cursor_; }

    void onTouchEnded(const Touch& touch) override;
    void onExit() override;
    void setContentSize(Size size) override;
    Label* getLabel() const { return label_; }

    void inputText(std::string_view text) override;
    void inputComposing(std::string_view text) override;
    void inputDelete() override;
    void inputReturn() override;
    void inputEnded() override;
    Node* inputNode() override { return this; }

protected:
    Widget* createClone() const override { return TextField::create(); }
    void copyFrom(const Widget& other) override;

private:
    void showText();
    void placeLabel();

    Callback<void(TextField*, Event)> listener_;
    Label* label_ = nullptr;
    std::string string_, composing_, placeholder_;
    Color textColor_ = Color::white;
    Color placeholderColor_ = Color::gray;
    float fontSize_ = 20;
    AlignX alignX_ = AlignX::Left;
    AlignY alignY_ = AlignY::Center;
    std::optional<Size> ownSize_;
    int maxLength_ = 0;
    int cursor_ = 0;
};

}  // namespace engine
