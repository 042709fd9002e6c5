/*
 * Shows an animated finger on the field for a moment. The component creates the panel when it is
 * added and hands it to the menu, keeping a weak reference; start() and stop() then switch both
 * the animation and the started_ flag that setVisible() obeys.
 */
#include "tutorial/guide/UITutorialTapComponent.h"

#include "engine/action/Actions.h"
#include "foundation/FindComponent.h"
#include "ui/Screen.h"
#include "ui/UIController.h"
#include "ui/widgets/UIAnimPanel.h"

using namespace engine;

namespace {

const ComponentClass<UITutorialTapComponent> componentClass("UITutorialTapComponent");

constexpr float kMoment = 2;

}  // namespace

void UITutorialTapComponent::tapForAMoment()
{
    Node* field = UIController::getInstance()->getGameUI();
    auto* hint = FindComponent::find<UITutorialTapComponent>(field, "UITutorialTapComponent");
    // The timer runs on the field, so it can outlast the component; ifAlive() guards the call for
    // that case.
    field->runAction(sequence({wait(kMoment), call(ifAlive(hint, [hint] { hint->stop(); }))}));
    hint->start();
}

void UITutorialTapComponent::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    complete();
}

void UITutorialTapComponent::createUI()
{
    if (hint_) return;
    auto* hint = UIAnimPanel::create();
    hint->setName("UITutorialTap");
    hint->setVisible(false);
    hint->setContentSize({200, 200});
    UIController::getInstance()->addMenuUI(hint, UIOrder::Stage);
    ui::place(hint, ui::atShare(UIPoint::Center, {0, -0.25f}));
    hint->loadAnimation("res/local/spine/swipe/");
    hint_ = hint;
}

void UITutorialTapComponent::start()
{
    // The flag has to be set first, as setVisible() would otherwise keep the panel hidden.
    started_ = true;
    setVisible(true);
    if (hint_) hint_->playAnimation("tutorial_touch", true);
}

void UITutorialTapComponent::stop()
{
    started_ = false;
    setVisible(false);
    if (hint_) hint_->stopAnimation();
}

void UITutorialTapComponent::setVisible(bool visible)
{
    if (hint_) hint_->setVisible(visible && started_);
}
