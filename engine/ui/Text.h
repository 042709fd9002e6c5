#pragma once

#include "engine/text/Label.h"
#include "engine/ui/Widget.h"

namespace engine {

/// A label that takes touches.
class Text : public Widget {
public:
    static Text* create(std::string_view text = {}, float fontSize = 20, std::string_view font = {});
    bool init() override;

    Label* getLabel() const { return label_; }

    void setString(std::string_view text) { label_->setString(text); }
    void setMarkedText(std::string_view text) { label_->setMarkedText(text); }
    const std::string& getString() const { return label_->getString(); }
    void setFont(std::string_view file) { label_->setFont(file); }
    const std::string& getFont() const { return label_->getFont(); }
    void setFontSize(float size) { label_->setFontSize(size); }
    float getFontSize() const { return label_->getFontSize(); }
    void setTextColor(Color color) { label_->setTextColor(color); }
    void setArea(Size area) { label_->setArea(area); }
    Size getArea() const { return label_->getArea(); }
    void setAlignment(AlignX x, AlignY y = AlignY::None) { label_->setAlignment(x, y); }
    void setOutline(Color color, float width) { label_->setOutline(color, width); }
    void setShadow(Color color = Color::black, Vec2 offset = {2, -2}) { label_->setShadow(color, offset); }
    void setUnderline(bool on) { label_->setUnderline(on); }

    Size getContentSize() const override;     ///< that of the drawn text
    void setContentSize(Size area) override;  ///< the space for the text
    void setAnchorPoint(Vec2 anchor) override;
    Vec2 getShift() const override;

protected:
    Widget* createClone() const override { return Text::create(); }
    void copyFrom(const Widget& other) override;

private:
    Label* label_ = nullptr;
};

}  // namespace engine
