/*
 * Fills one row of a layout with a title and a value. The tag of the layout's value node decides
 * between plain text and an edit box. The setters write only to what setContainer() has made, so
 * texts set before it are lost.
 */
#include "account/options/OptionGroupUI.h"

#include "app/LanguageManager.h"
#include "engine/ui/EditBox.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

// The tag of "label_value".
constexpr int kPlainValue = 1;
constexpr int kEditedValue = 2;

constexpr int kLongestName = 12;

}  // namespace

void OptionGroupUI::setContainer(Node* container)
{
    if (!container) return;
    ui::Parts row(container);
    Node* box = row.part("bg_textbox");
    const float width = box->getContentSize().width;
    title_ = row.writeText("label_title", " ");
    ui::fitLine(title_, width);

    Node* value = row.part("label_value");
    // Tag 2 gives an edit box and no value_, tag 1 a text and no editBox_; another tag leaves just
    // the title.
    if (value->getTag() == kEditedValue) addEditBox(box, value);
    if (value->getTag() != kPlainValue) return;
    value_ = row.writeText("label_value", " ", {.outline = 0});
    ui::fitLine(value_, width * 0.95f);
}

void OptionGroupUI::addEditBox(Node* box, Node* field)
{
    // The layout's own field is hidden, since the edit box takes its place.
    field->setVisible(false);
    editBox_ = ui::add(box, EditBox::create({300, 35}, "res/local/sprite/common/blank.png"), ui::atShare(UIPoint::Left, {0.025f, 0}));
    editBox_->setName("edit_value");
    editBox_->setFont(LanguageManager::getInstance()->getFont());
    editBox_->setFontSize(26);
    editBox_->setMaxLength(kLongestName);
    editBox_->setTouchEnabled(false);  // a button beside it starts the editing
}

void OptionGroupUI::setTitle(std::string_view title)
{
    if (title_) title_->setString(title);
}

void OptionGroupUI::setString(std::string_view value)
{
    if (editBox_) editBox_->setString(value);
    if (value_) value_->setString(value);
}
