#include "events/rewards/UITimeRewardComponent.h"

#include "events/rewards/TimeRewardManager.h"
#include "foundation/FindComponent.h"
#include "menu/UIBottomMenuComponent.h"
#include "menu/UIMenuNoticeController.h"
#include "ui/Screen.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace {

const ComponentClass<UITimeRewardComponent> componentClass("UITimeRewardComponent");

constexpr Vec2 kCorner{8, 292};

}  // namespace

void UITimeRewardComponent::onAdd()
{
    UIComponentBase::onAdd();
    setNoticeContentId(TimeRewardManager::kContentId);
    UIMenuNoticeController::getInstance()->addNoticeDelegate(this);
    complete();
}

void UITimeRewardComponent::onRemove()
{
    UIMenuNoticeController::getInstance()->removeNoticeDelegate(this);
    UIComponentBase::onRemove();
}

void UITimeRewardComponent::createUI()
{
    auto* button = CustomUI::create();
    button->setName("btn_time_reward");
    button->setButton("res/dev/ui/common/base/img/img_zhujiem_gongneneganniu_di.png");
    UIController::getInstance()->addMenuUI(button, UIOrder::Stage);
    ui::place(button, ui::at(UIPoint::BottomLeft, kCorner));
    ui::addPicture(button, "res/dev/ui/common/icon/img/icon_time_reward.png", {.fit = {66, 66}, .at = ui::at(UIPoint::Center, {0, 5})});
    ui::fitLine(ui::addText(button, text("ui_0132"), {.size = 20, .color = ui::kCaption, .at = ui::at(UIPoint::Center, {0, -34})}), 96);
    ui::onTap(button, [this] { PopupCreator::createPopup("PopupTimeReward", window_); });
    button_ = button;
}

void UITimeRewardComponent::onState(UINoticeState state)
{
    setNoticeState(state);
    window_ = state == UINoticeState::Show ? TimeRewardManager::getInstance()->getUserData() : nullptr;
    setVisible(UIController::getInstance()->getStageVisibleState());
}

void UITimeRewardComponent::setVisible(bool visible)
{
    const auto* bottom = UIBottomMenuComponent::find();
    const bool shown = visible && window_ && !window_->isCollected() && !(bottom && bottom->isHeroBar());
    if (shown && !button_) createUI();
    if (button_) button_->setVisible(shown);
}
