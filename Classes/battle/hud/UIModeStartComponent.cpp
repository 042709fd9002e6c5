/*
 * Holds play and blinks a prompt until a tap on the layer, or a direct call of
 * removeStartComponent, ends the wait. reloadUI starts each wait and clears started_, so
 * exitCallback has to be called after it; tapped_ is kept.
 */
#include "battle/hud/UIModeStartComponent.h"

#include "battle/hud/HudLayer.h"
#include "foundation/FindComponent.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

const ComponentClass<UIModeStartComponent> componentClass("UIModeStartComponent");

}  // namespace

void UIModeStartComponent::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    reloadUI();
    complete();
}

void UIModeStartComponent::onRemove()
{
    hold_.release();
    UIComponentBase::onRemove();
}

void UIModeStartComponent::createUI()
{
    layout_ = addHudLayer("ModeStartLayout", UIOrder::BottomMenu);
    const Size line{layout_->getContentSize().width * 0.9f, 60};
    prompt_ = ui::addText(layout_, text("ui_0111"), {.size = 40, .area = line, .at = ui::at(UIPoint::BottomCenter, {0, 8})});
    ui::onTap(layout_, ifAlive(this, [this] {
                  tapped_();
                  removeStartComponent();
              }));
}

void UIModeStartComponent::reloadUI()
{
    started_ = nullptr;
    hold_.take();
    layout_->setVisible(true);
    prompt_->stopActions();
    prompt_->runAction(blinkSlowly());
}

void UIModeStartComponent::removeStartComponent()
{
    // The hold also serves as the sign that the prompt is up, so a repeated call does nothing and
    // started_ runs once for each wait.
    if (!hold_.isTaken()) return;
    prompt_->stopActions();
    layout_->setVisible(false);
    hold_.release();
    started_();
}
