#include "engine/ui/Text.h"

namespace engine {

namespace {

/// Covers the widget exactly, because the widget itself moves with the text in its area.
class WidgetLabel : public Label {
public:
    static WidgetLabel* create() { return make<WidgetLabel>(); }
    Vec2 getShift() const override { return {}; }
};

}  // namespace

Text* Text::create(std::string_view text, float fontSize, std::string_view font)
{
    auto* widget = make<Text>();
    widget->setFont(font);
    widget->setFontSize(fontSize);
    widget->setString(text);
    return widget;
}

bool Text::init()
{
    label_ = WidgetLabel::create();
    label_->setPositionByAnchor(false);
    addLook(label_);
    return Widget::init();
}

// The base class may call this before there is a label.
Size Text::getContentSize() const { return label_ ? label_->getContentSize() : Size{}; }

void Text::setContentSize(Size area)
{
    if (label_) setArea(area);
}

void Text::setAnchorPoint(Vec2 anchor)
{
    Widget::setAnchorPoint(anchor);
    if (label_) label_->setAnchorPoint(anchor);
}

Vec2 Text::getShift() const { return label_ ? label_->Label::getShift() : Vec2{}; }

void Text::copyFrom(const Widget& other)
{
    label_->copy(*static_cast<const Text&>(other).label_);
    Widget::copyFrom(other);
    setArea(static_cast<const Text&>(other).getArea());
}

}  // namespace engine
