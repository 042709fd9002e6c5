/*
 * Builds one menu button whose mark, label and touch area are all children of the background
 * picture. The setters for pictures, sizes and places end in uiReload(), which lays out all the
 * parts again, so they can be called in any order once init() has created the parts.
 */
#include "shop/screens/pages/LinkedListNode.h"

#include "engine/ui/CheckBox.h"

using namespace engine;

namespace {

constexpr const char* kSelected = "res/dev/ui/menu/shop/img/but_shangcheng_caidanxuanze01.png";
constexpr const char* kUnselected = "res/dev/ui/menu/shop/img/but_shangcheng_caidanxuanze02.png";

}  // namespace

bool LinkedListNode::init()
{
    if (!Node::init()) return false;
    background_ = ui::addPicture(this, Custom::kEmptyPicture);
    mark_ = ui::add(background_, CheckBox::create({kUnselected, kSelected, kSelected, kUnselected, kUnselected}), {}, -1);
    // The mark only displays the choice made through setSelect(); taps belong to the button.
    mark_->setTouchEnabled(false);
    label_ = ui::addText(background_, "", {.size = 20, .bold = true, .align = AlignX::Center});
    button_ = ui::add(background_, CustomUI::create());
    uiReload();
    return true;
}

void LinkedListNode::setIMG(UI_TYPE part, std::string_view picture, Custom::Source source)
{
    if (part == UI_TYPE::Background) background_->setPicture(Custom::resolvePicture(this, picture, source));
    if (part == UI_TYPE::Button) button_->setButton(picture, source);
    uiReload();
}

void LinkedListNode::setUISize(UI_TYPE part, Size size)
{
    if (part == UI_TYPE::Background) backgroundSize_ = size;
    if (part == UI_TYPE::Button) buttonSize_ = size;
    uiReload();
}

void LinkedListNode::setUIPoint(UI_TYPE part, Vec2 anchor, Vec2 factor)
{
    places_[int(part)] = ui::atShare(factor, anchor);
    uiReload();
}

void LinkedListNode::setString(std::string_view text)
{
    label_->setString(text);
    // Keeps the text within about 158 of the slot's 203 units, whatever size the background has.
    ui::fitLine(label_, kSlotSize.width * 0.78f);
}

void LinkedListNode::setSelect(bool selected) { mark_->setSelected(selected); }

void LinkedListNode::uiReload()
{
    // The background is sized first, because a button without a size of its own copies it in the
    // next line, and the places given as shares depend on it as well.
    if (backgroundSize_ != Size{}) background_->setContentSize(backgroundSize_);
    button_->setContentSize(buttonSize_ != Size{} ? buttonSize_ : background_->getContentSize());
    ui::place(background_, places_[int(UI_TYPE::Background)]);
    ui::place(label_, places_[int(UI_TYPE::Label)]);
    ui::place(button_, places_[int(UI_TYPE::Button)]);
    ui::place(mark_, ui::at(UIPoint::Center, {0, -10}));
}
