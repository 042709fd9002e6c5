/*
 * Shows the clock and the damage total of a world boss fight, with an exit button in the menu.
 * From onAdd to onRemove it is the controller's score listener, and each total arrives through
 * addScore. showBossUI resets the clock and shows the layer; start and stop then switch the clock
 * and the exit button together.
 */
#include "battle/hud/UIScoreComponent.h"

#include "battle/hud/BossTimeBar.h"
#include "battle/hud/HudLayer.h"
#include "battle/hud/UIModeExit.h"
#include "foundation/FindComponent.h"
#include "modes/tower/WorldBossController.h"

using namespace engine;

namespace {

const ComponentClass<UIScoreComponent> componentClass("UIScoreComponent");

}  // namespace

void UIScoreComponent::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    // Comes after createUI, because addScore writes to the text that is created there.
    WorldBossController::getInstance()->setScoreListener(this);
    complete();
}

void UIScoreComponent::onRemove()
{
    WorldBossController::getInstance()->setScoreListener(nullptr);
    UIComponentBase::onRemove();
}

void UIScoreComponent::createUI()
{
    layout_ = addHudLayer("UIBossLayout", UIOrder::BattlePanel);
    timeBar_ = ui::add(layout_, BossTimeBar::create(), ui::atShare(UIPoint::TopCenter, {0, -0.065f}));
    auto* box = ui::addPicture(layout_, "res/dev/ui/common/base/img/img_bg_textbox_08.png",
                               {.size = {400, 60}, .border = 0, .at = ui::atShare(UIPoint::Center, {0, 0.355f})});
    score_ = ui::addText(box, "", {.size = 50, .name = "lbl_score"});
    exit_ = UIModeExit::addToMenu();
}

void UIScoreComponent::showBossUI()
{
    timeBar_->reset();
    layout_->setVisible(true);
}

void UIScoreComponent::hideBossUI()
{
    timeBar_->stop();
    layout_->setVisible(false);
}

void UIScoreComponent::start()
{
    exit_->show();
    timeBar_->start();
}

void UIScoreComponent::stop()
{
    exit_->hide();
    timeBar_->stop();
}

void UIScoreComponent::setExitVisible(bool visible) { exit_->setVisible(visible); }

void UIScoreComponent::addScore(const FloatsInteger& total)
{
    // A new total may arrive within the 0.15 seconds of the last animation, and two of them would
    // pull at the scale together.
    score_->stopActions();
    score_->setScale(1.8f);
    score_->setString(total.toString());
    score_->runAction(sequence({scaleTo(0.075f, 0.9f), scaleTo(0.075f, 1)}));
}
