/*
 * Builds and runs the display of a boss fight: a name plate with an element badge, a health bar
 * with the time bar hanging from it, and an exit button. onAdd builds these once; showBossUI then
 * fills the plate for the current boss, resets the clock and brings the layer in. start and stop
 * switch the exit button and the clock together, while hideBossUI stops the clock and hides the
 * layer. The relay animations have an object of their own, created when one is first played.
 */
#include "battle/hud/UIBossComponent.h"

#include "battle/characters/AtlasManager.h"
#include "battle/hud/BossPanelInfo.h"
#include "battle/hud/BossRelayShow.h"
#include "battle/hud/BossTimeBar.h"
#include "battle/hud/HudLayer.h"
#include "battle/hud/UIModeExit.h"
#include "battle/stage/StageController.h"
#include "foundation/FindComponent.h"

using namespace engine;

namespace {

const ComponentClass<UIBossComponent> componentClass("UIBossComponent");

constexpr float kTitleGap = 8;
constexpr float kWidestTitle = 440;
constexpr float kSignLeaves = 0.1f;  // the zone's sign leaves upwards where the bar comes down

}  // namespace

void UIBossComponent::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    complete();
}

void UIBossComponent::createUI()
{
    layout_ = addHudLayer("UIBossLayout", UIOrder::BattlePanel);
    info_ = ui::addBox(layout_, {}, {.at = ui::atShare(UIPoint::TopCenter, {0, -0.05f})});
    auto* socket = ui::addPicture(info_, "res/dev/ui/common/base/img/img_bg_slot_element.png", {.at = UIPoint::Left});
    element_ = ui::addPicture(socket, Custom::kBlankPicture, {.name = "element"});
    title_ = ui::addText(info_, "", {.size = 26, .bold = true, .name = "lbl_boss_name"});

    // Goes into the menu and not into layout_, so hideBossUI leaves it alone; stop is what hides
    // it.
    exit_ = UIModeExit::addToMenu();
    hpBar_ = ui::add(layout_, BossHPBar::create(), ui::atShare(UIPoint::TopCenter, {0, -0.1f}, {0, 15}));
    timeBar_ = ui::add(hpBar_, BossTimeBar::create(), ui::at(UIPoint::BottomCenter, {0, -22}));
}

void UIBossComponent::setBossInfo()
{
    const BossPanelInfo boss = BossPanelInfo::getCurrent();
    if (!boss.title.empty()) title_->setString(boss.title);
    // Only the width is limited: a title 600 wide has to fit into 440, while one 300 wide gets its
    // own size as the limit.
    ui::scaleToFit(title_, {std::min(title_->getContentSize().width, kWidestTitle), title_->getContentSize().height});

    Node* socket = element_->getParent();
    element_->setPicture(AtlasManager::getElementIcon(boss.element));
    ui::scaleToFit(element_, socket->getContentSize() * 0.8f);

    const Size badge = socket->getContentSize();
    // Exactly as wide as badge, gap and scaled title, so placing the two at opposite edges leaves
    // the gap between them: 50 + 8 + 200 gives 258.
    info_->setContentSize({badge.width + kTitleGap + title_->getBoundingBox().size().width, badge.height});
    ui::place(socket, UIPoint::Left);
    ui::place(title_, UIPoint::Right);
}

void UIBossComponent::showBossUI()
{
    setBossInfo();
    timeBar_->reset();
    layout_->setVisible(true);
    // A slide still running from an earlier call would carry the layer away from the place it gets
    // next.
    layout_->stopActions();
    ui::place(layout_, UIPoint::Center);
    if (StageController::getInstance()->isRelayBoss()) return;

    // Raised by the same distance that the action then moves it down, so it ends where it was
    // placed.
    layout_->setPositionY(layout_->getPositionY() + kHudSlide);
    layout_->runAction(sequence({wait(kSignLeaves), moveBy(kHudSlideSeconds, {0, -kHudSlide})}));
}

void UIBossComponent::hideBossUI()
{
    timeBar_->stop();
    layout_->setVisible(false);
}

void UIBossComponent::start()
{
    exit_->show();
    timeBar_->start();
}

void UIBossComponent::stop()
{
    exit_->hide();
    timeBar_->stop();
}

void UIBossComponent::setExitVisible(bool visible) { exit_->setVisible(visible); }

void UIBossComponent::setRelayBossArrowVisible() { timeBar_->setRelayBossArrowVisible(); }

BossRelayShow& UIBossComponent::getRelayShow()
{
    if (!relayShow_) relayShow_ = ui::add(layout_, make<BossRelayShow>(layout_->getContentSize()), UIPoint::Center, UIOrder::Result);
    return *relayShow_;
}

void UIBossComponent::playStageRelayButton(Done done) { getRelayShow().playBanner(std::move(done)); }

void UIBossComponent::playStageRelayAction(Done done) { getRelayShow().playWarp(std::move(done)); }

void UIBossComponent::resetStageRelayAction()
{
    // Reads the member and not getRelayShow, so a reset doesn't create the object just to clear
    // it.
    if (relayShow_) relayShow_->reset();
}
