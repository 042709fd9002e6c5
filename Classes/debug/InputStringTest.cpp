/*
 * Builds a black layer over its parent with a hint, a text field and a button, and removes itself
 * when tapped.
 */
#include "debug/InputStringTest.h"

#include "app/LanguageManager.h"
#include "engine/ui/TextField.h"
#include "ui/Screen.h"

using namespace engine;

void InputStringTest::onEnter()
{
    Layout::onEnter();
    setName("InputStringTest");
    setContentSize(getParent()->getContentSize());
    setBackground(Color::black);
    ui::onTap(this, [this] { remove(); });

    // Positions are shares of the parent's size: at a height of 1000 the hint hangs down from 700,
    // and the field stands on 450 and reaches 485.
    ui::addText(this, text("ui_0076_13"), {.size = 20, .at = ui::atShare({0.5f, 0.7f}, {0.5f, 1})});

    auto* field = TextField::create();
    field->setPlaceholder("Please Input Here");
    field->setFont(LanguageManager::getInstance()->getFont());
    field->setFontSize(20);
    field->setContentSize({200, 35});
    field->setMaxLength(12);
    field->setName("textfield");
    ui::add(this, field, ui::atShare({0.5f, 0.45f}, {0.5f, 0}));

    ui::addButton(this, {.look = ButtonLook::Empty, .caption = "确认", .size = {100, 50}, .at = ui::atShare({0.5f, 0.2f})}, [] {});
}
