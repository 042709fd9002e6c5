/*
 * Adds up the damage dealt in a gauge and, once that is full, runs a timed fever during which the
 * wisp is in its fever mode. setFeverData prepares goal and duration; onDamage then fills the
 * gauge, and setFeverUI draws it and calls onFever at 100 percent. From there timeUpdate drains
 * the bar until offFever returns to filling. fever_ marks the whole fever, countingDown_ only the
 * part in which its time runs.
 */
#include "battle/hud/UIFeverComponent.h"

#include "app/GameController.h"
#include "app/TimeEventManager.h"
#include "battle/characters/MobDataManager.h"
#include "battle/hud/UIWispComponent.h"
#include "engine/action/Actions.h"
#include "engine/ui/LoadingBar.h"
#include "foundation/FindComponent.h"
#include "modes/dungeon/ModeData.h"
#include "ui/CustomActionManager.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

const ComponentClass<UIFeverComponent> componentClass("UIFeverComponent");

constexpr ui::Sound kFeverSound{2304};
constexpr int kGaugesInABoss = 5;
constexpr float kPlainScale = 0.4f;
constexpr float kFeverScale = 0.5f;
constexpr int kShakeTag = 1;

}  // namespace

void UIFeverComponent::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    complete();
}

void UIFeverComponent::onRemove()
{
    reset();
    UIComponentBase::onRemove();
}

void UIFeverComponent::createUI()
{
    frame_ = Sprite::create("res/dev/ui/mode/boss/img/img_bg_bar_fever_normal.png");
    frame_->setName("FeverGauge");
    frame_->setScale(kPlainScale);
    UIController::getInstance()->addMenuUI(frame_, UIOrder::BattlePanel);
    ui::place(frame_, ui::atShare(UIPoint::Center, {0, 0.29f}, {56, 4}));

    bar_ = ui::add(frame_.get(), LoadingBar::create("res/dev/ui/mode/boss/img/img_bar_fever_normal.png", 0));
    bar_->setName("FeverBar");
    caption_ = ui::addPicture(frame_, "res/dev/ui/mode/boss/img/img_font_fever_01.png", {.name = "img_fever"});
    caption_->setVisible(false);
}

// Keeps goal_ and duration_, so the gauge can fill again in the same fight. Pictures, scale and
// the wisp's mode are left to showFever.
void UIFeverComponent::reset()
{
    TimeEventManager::getInstance()->removeBasicDelegate(this);
    fever_ = countingDown_ = false;
    gauge_ = 0;
    elapsed_ = 0;
}

void UIFeverComponent::setFeverData(const DB::Struct::Renew::BossModeData* level)
{
    reset();
    if (!level) return;
    goal_ = 0;
    duration_ = float(level->WeakTime);
    if (duration_ > 0) {
        // The goal is a fifth of what getHPFactor returns: 1000 would make it 200.
        if (const auto* boss = MobDataManager::getMobData(DB::Enums::MobType::Boss, CharType::DungeonBossMob, level->MobSettingId))
            goal_ = MobDataManager::getHPFactor(*boss->Stat, level->Zone + MobDataManager::kLevelsAhead) / kGaugesInABoss;
    }
    // A fever cut short by the reset above has left its pictures and the wisp's mode on, and this
    // takes them back.
    showFever(false);
    setFeverUI();
}

void UIFeverComponent::onDamage(FloatsInteger damage)
{
    // Damage during a fever doesn't count towards the next one.
    if (fever_) return;
    gauge_ += damage;
    setFeverUI();
}

void UIFeverComponent::setFeverUI()
{
    // With a goal of 200, damage of 150 gives 75 percent, and the fever starts at 200 or more.
    const int percent = (gauge_ * 100 / goal_).toInt();
    bar_->setPercent(float(percent));
    if (percent >= 100) return onFever();
    // The tag keeps hits in quick succession from piling up shakes, without mistaking the frame's
    // scaling for one.
    if (!frame_->hasAction(kShakeTag))
        frame_->runAction(
            together({CustomActionManager::createHpBarTintAction(bar_->getColor()), CustomActionManager::createHpBarMoveAction()}),
            kShakeTag);
}

void UIFeverComponent::onFever()
{
    fever_ = true;
    TimeEventManager::getInstance()->setBasicDelegate(this);
    ui::play(kFeverSound);
    showFever(true);

    // The time starts after the 0.075 seconds of growing. Copying fever_ instead of setting true
    // keeps the countdown off if a reset came in between.
    frame_->runAction(
        sequence({scaleTo(0.05f, 0.52f), scaleTo(0.025f, kFeverScale), call(ifAlive(this, [this] { countingDown_ = fever_; }))}));
    caption_->stopActions();
    caption_->setScale(3);
    caption_->setOpacity(255);
    caption_->setVisible(true);
    caption_->runAction(sequence({wait(0.25f), scaleTo(0.075f, 0.9f), scaleTo(0.025f, 1), fadeOut(0.1f)}));
}

void UIFeverComponent::timeUpdate(float seconds)
{
    if (!countingDown_ || GameController::getInstance()->isPlayHeld()) return;
    elapsed_ += seconds;
    // With a duration of 10 seconds, 4 elapsed seconds leave the bar at 60 percent.
    bar_->setPercent((duration_ - elapsed_) / duration_ * 100);
    if (elapsed_ >= duration_) offFever();
}

void UIFeverComponent::offFever()
{
    showFever(false);
    frame_->runAction(sequence({scaleTo(0.05f, 0.36f), scaleTo(0.025f, 0.42f), scaleTo(0.025f, kPlainScale)}));
    // Has to come before setFeverUI, which would find the gauge still full and start the next
    // fever at once.
    reset();
    setFeverUI();
}

void UIFeverComponent::showFever(bool on)
{
    if (auto* wisp = UIWispComponent::find()) wisp->setFever(on);
    frame_->setScale(kPlainScale);
    frame_->setPicture(on ? "res/dev/ui/mode/boss/img/img_bg_bar_fever_active.png"
                          : "res/dev/ui/mode/boss/img/img_bg_bar_fever_normal.png");
    bar_->setPicture(on ? "res/dev/ui/mode/boss/img/img_bar_fever_active.png" : "res/dev/ui/mode/boss/img/img_bar_fever_normal.png");
}
