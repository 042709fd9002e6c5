#include "ui/widgets/ExTextField.h"

#include "engine/ui/TextField.h"

namespace {

constexpr float kReachToTheRight = 20;

}  // namespace

ExTextField* ExTextField::create(std::string_view font, float fontSize, std::string_view background)
{
    return engine::make<ExTextField>(font, fontSize, background);
}

bool ExTextField::init(std::string_view font, float fontSize, std::string_view background)
{
    if (!ImageView::init()) return false;
    setPicture(background);
    field_ = engine::TextField::create("Touch to Edit", fontSize, font);
    field_->setTouchEnabled(false);
    field_->setAnchorPoint({0, 0.5f});
    field_->setRelativePosition({0.03f, 0.52f});
    field_->setTag(1);
    addChild(field_);
    setTouchEnabled(true);
    return true;
}

void ExTextField::moveCursorToEnd() { field_->setCursor(field_->getLetterCount()); }

bool ExTextField::hitTest(engine::Vec2 worldPoint)
{
    const engine::Rect reach({}, getContentSize() + engine::Size{kReachToTheRight, 0});
    if (reach.contains(toLocal(worldPoint))) {
        field_->beginEditing();
        field_->setCursorAt(worldPoint);
    } else {
        field_->endEditing();
    }
    return ImageView::hitTest(worldPoint);
}
