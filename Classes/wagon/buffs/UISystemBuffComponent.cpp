/*
 * Builds the row of buff icons in the menu UI, then shows, hides and moves it. onAdd() creates the
 * row, so setVisible() and setPosition() must come after it.
 */
#include "wagon/buffs/UISystemBuffComponent.h"

#include "foundation/FindComponent.h"
#include "ui/UIController.h"
#include "wagon/buffs/ContainerSystemBuff.h"
#include "wagon/buffs/SlotSystemBuff.h"

namespace {

const ComponentClass<UISystemBuffComponent> componentClass("UISystemBuffComponent");

}  // namespace

void UISystemBuffComponent::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    complete();
}

void UISystemBuffComponent::createUI()
{
    auto* root = UIController::getInstance();
    const engine::Size screen = root->getMenuUISize();
    row_ = ContainerSystemBuff::create();
    // PopupSystemBuff finds the row by this name to place its list.
    row_->setName("UISystemBuff");
    // Hidden until setVisible(true).
    row_->setVisible(false);
    row_->setContentSize({0.8f * screen.width, SlotSystemBuff::kSize.height});
    row_->setPosition(0.02f * screen.width, 0.2f * screen.height);
    root->addMenuUI(row_, UIOrder::Stage);
}

void UISystemBuffComponent::setVisible(bool visible)
{
    row_->setVisible(visible);
    // The popup is not part of the row, so hiding the row alone would leave it open.
    UIController::getInstance()->removePopup("PopupSystemBuff");
}

void UISystemBuffComponent::setPosition(engine::Vec2 bottomLeft) { row_->setPosition(bottomLeft); }
