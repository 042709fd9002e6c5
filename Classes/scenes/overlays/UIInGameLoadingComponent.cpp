#include "scenes/overlays/UIInGameLoadingComponent.h"

#include "app/GameController.h"
#include "app/GameEvents.h"
#include "engine/action/Actions.h"
#include "foundation/FindComponent.h"
#include "ui/Screen.h"
#include "ui/Shade.h"
#include "ui/widgets/UIAnimPanel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float kShortWait = 0.5f;  // waits up to this length show no spinner
constexpr int kDimming = 127;
constexpr int kShowing = 1;  // the action that waits for the delay

std::string animationOf(const Payload& event) { return event.text().empty() ? "loading" : event.text(); }

const ComponentClass<UIInGameLoadingComponent> componentClass("UIInGameLoadingComponent");

}  // namespace

void UIInGameLoadingComponent::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    addListener(event::kShowLoading, [this](const Payload& event) { show(1, animationOf(event), kShortWait); });
    addListener(event::kShowLoadingAtOnce, [this](const Payload& event) { show(1, animationOf(event), 0); });
    addListener(event::kHideLoading, [this] { hide(1); });
    addListener(event::kLoadingSeen, [this] { panel_->setVisible(count_ > 0); });  // without a wait, nothing would hide it
    addListener(event::kLoadingUnseen, [this] { panel_->setVisible(false); });
    complete();
}

void UIInGameLoadingComponent::onRemove()
{
    GameController::getInstance()->setIngameLoading(false);
    UIComponentBase::onRemove();
}

void UIInGameLoadingComponent::createUI()
{
    panel_ = UIAnimPanel::create();
    panel_->setName("UIInGameLoading");
    panel_->setContentSize(getOwner()->getContentSize());
    panel_->loadAnimation("res/local/spine/loading/basic/");
    ui::onTap(panel_, {}, {.sound = ui::Sound::None});
    ui::add(getOwner(), panel_, UIPoint::Center, UIOrder::Loading);
    ui::addShade(panel_);
    hideUI();
}

void UIInGameLoadingComponent::show(int count, const std::string& animation, float delay)
{
    count_ += count;
    GameController::getInstance()->setIngameLoading(true);
    panel_->setVisible(true);
    if (!panel_->hasAction(kShowing)) panel_->runAction(sequence({wait(delay), call([this, animation] { showUI(animation); })}), kShowing);
}

void UIInGameLoadingComponent::hide(int count)
{
    count_ = std::max(count_ - count, 0);
    if (count_ > 0) return;
    GameController::getInstance()->setIngameLoading(false);
    hideUI();
}

void UIInGameLoadingComponent::showUI(const std::string& animation)
{
    if (std::exchange(shown_, true) || animation == "empty") return;
    panel_->setBlackBackGround(kDimming);
    panel_->playAnimation(animation, true);
    panel_->setAnimationVisible(true);
}

void UIInGameLoadingComponent::hideUI()
{
    shown_ = false;
    panel_->stopActions();
    panel_->setBackgroundOn(false);
    panel_->stopAnimation();
    panel_->setVisible(false);
}
