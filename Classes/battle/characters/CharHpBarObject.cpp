/*
 * Keeps a character's health and shows it, either on its own small bar or, for a boss, on the
 * shared boss panel. Hits pass through the shield, lower the health, are reported to the damage
 * counters and may cause the death; heals raise it up to the maximum. Both then refresh the gauge
 * and tell the score delegates. init() must come first, as the other methods use its labels and
 * gauges, and reloadUI() chooses between bar and panel.
 */
#include "battle/characters/CharHpBarObject.h"

#include "app/GameController.h"
#include "battle/characters/CharDPS.h"
#include "battle/characters/CharElementType.h"
#include "battle/characters/FightPanels.h"
#include "battle/stage/PlayMode.h"
#include "engine/action/Actions.h"
#include "engine/ui/LoadingBar.h"
#include "foundation/FindComponent.h"
#include "modes/tower/WorldBossController.h"
#include "ui/Screen.h"
#include "ui/ScreenComponents.h"
#include "ui/UIController.h"

using namespace engine;
using STAT::kFullRate;

namespace {

constexpr Size kBar{113, 13};
constexpr Color kShieldColor{0, 255, 255};
constexpr float kNumberStays = 0.75f;
constexpr float kUntilLanded = 0.2f;  // its character drops in from above or comes from the side
constexpr float kAboveDamage = 30;    // both are wider than the bar

LoadingBar* addGauge(Node* background, int order)
{
    auto* gauge = LoadingBar::create("res/dev/ui/common/base/img/img_hpbar_white.png", 0);
    gauge->setFitsPicture(false);
    gauge->setContentSize(kBar);
    return ui::add(background, gauge, UIPoint::Center, order);
}

void showPercent(LoadingBar* gauge, Text* label, int percent)
{
    gauge->setPercent(float(percent));
    label->setString(format("%d%%", percent));
}

}  // namespace

bool CharHpBarObject::init(CharObject* owner)
{
    owner_ = owner;
    createUI();
    reset();
    return true;
}

void CharHpBarObject::createUI()
{
    background_ = ui::addPicture(this, "res/dev/ui/common/base/img/img_bg_hpbar.png", {.size = kBar, .border = 0});
    hpGauge_ = addGauge(background_, 1);
    shieldGauge_ = addGauge(background_, 2);
    shieldGauge_->setColor(kShieldColor);

    elementBadge_ = ui::add(background_, CharElementType::create(), UIPoint::Left, 2);
    elementBadge_->setUIAnchor({1, 0.5f});
    elementBadge_->setBGVisible(false);

    hpText_ = ui::addText(background_, "", {.size = 20, .order = 3});
    shieldText_ = ui::addText(background_, "", {.size = 20, .order = 4});
    damage_.label = ui::addText(background_, "", {.size = 26, .at = ui::at({0, kBar.height}, {0, 0}), .order = 5, .name = "damageText"});
    heal_.label = ui::addText(background_, "",
                              {.size = 20, .at = ui::at({kBar.width, kBar.height + kAboveDamage}, {1, 0}), .order = 5, .name = "healText"});
}

void CharHpBarObject::reset()
{
    setScale(1);
    setPosition({});
    hp_ = baseHp_ = 0;
    bossMode_ = false;
    scoreDelegates_.clear();
    clear(damage_);
    clear(heal_);
    // Follows the change of bossMode_, so the call reaches the bar's own gauges and brings the
    // health text back.
    onShield(0, 0);
    if (auto* bossBar = std::exchange(bossBar_, nullptr).get()) bossBar->resetHPBar();
}

void CharHpBarObject::reloadUI()
{
    bossMode_ = owner_->isBoss();
    setVisible(!bossMode_);
    if (bossMode_) {
        const bool hasScoreInstead = PlayMode::getModeType() == ModeType::WorldBoss;
        // The panel may not be found; the boss then has no visible bar, but its health is still
        // counted.
        bossBar_ = FindComponent::find<BossPanel>(UIController::getInstance()->getMenuUI(), "UIBossComponent", hasScoreInstead);
        if (bossBar_) bossBar_->showHPBar();
    } else {
        hpGauge_->setPicture(owner_->isHeroSide() ? "res/dev/ui/common/base/img/img_hpbar_green.png"
                                                  : "res/dev/ui/common/base/img/img_hpbar_red.png");
        elementBadge_->setElementType(owner_->getInfoData().elementType, owner_->getInfoData().classType);
    }
    updateUI();

    // Stops a pop-in that is still running, so that two do not scale the plate at once.
    background_->stopActions();
    background_->setScale(0);
    background_->runAction(sequence({wait(kUntilLanded), scaleTo(0.1f, 1)}));
}

// ---- Health

void CharHpBarObject::setHp(FloatsInteger maximum)
{
    if (maximum <= 0 || maximum == baseHp_) return;
    // Keeps the filled share when the maximum changes: 300 of 400 becomes 600 * 300 / 400 = 450 of
    // 600. A full bar stays exactly full, and this case also covers the first call, where both
    // values are 0 and the division would fail.
    hp_ = hp_ == baseHp_ ? maximum : maximum * hp_ / baseHp_;
    baseHp_ = maximum;
    updateUI();
    setVisible(!bossMode_ && hp_ > 0 && !owner_->isDead());
}

int CharHpBarObject::getHPPercent() const { return percentOf(hp_, baseHp_); }

// Guards only hits that come with an attacker and a rate; ready-made DamageData is stopped by
// death alone.
bool CharHpBarObject::canBeHurt() const { return owner_->isAlive() && !owner_->isHoly() && !GameController::getInstance()->isPlayHeld(); }

void CharHpBarObject::onDamage(KorvoObject* attacker, float rate)
{
    if (!canBeHurt()) return;
    const DamageData hit = DamageController::calculation(attacker, owner_, rate);
    if (hit.damage <= 0) return;
    // Passed by value, so the drain below still works with the whole hit, including what the
    // shield took.
    onDamage(hit);
    if (hit.attacker) hit.attacker->hpDrain(hit.damage);
}

void CharHpBarObject::onDamage(DamageData hit)
{
    if (owner_->isDead()) return;
    showNumber(damage_, hit.critical ? NumberKind::Critical : NumberKind::Damage, hit.damage);
    // From here on the damage is what the shield let through. If 40 of a hit of 100 get past it,
    // the number shows 100, while the health loses 40 and the counters receive 40.
    hit.damage = owner_->updateShieldHP(hit.damage);
    hp_ = std::max(hp_ - hit.damage, FloatsInteger::ZERO);
    // Reported before death() runs, and not capped at the health that was left: 40 damage against
    // 10 health counts as 40.
    reportDamage(hit);
    if (hp_.isZero()) owner_->death();
    updateUI();
    tellScoreDelegates();
}

void CharHpBarObject::reportDamage(const DamageData& hit)
{
    if (hit.attacker) hit.attacker->getCharDPS()->addDPS(hit.damage);
    // The attacker's total counts damage to anyone, but the fever panel and the world boss score
    // count only damage to monsters.
    if (owner_->getIdentityType() != IdentityType::Mob) return;
    if (auto* fever = findOnField<FeverPanel>("UIFeverComponent")) fever->onDamage(hit.damage);
    if (PlayMode::getModeType() == ModeType::WorldBoss) WorldBossController::getInstance()->addScore(hit.damage);
}

void CharHpBarObject::onHeal(FloatsInteger amount)
{
    if (owner_->isDead()) return;
    // Only the health is capped; the number shows the full amount, even on a full bar.
    hp_ = std::min(hp_ + amount, baseHp_);
    updateUI();
    showNumber(heal_, NumberKind::Heal, amount);
    tellScoreDelegates();
}

void CharHpBarObject::onSkillHeal(FloatsInteger amount)
{
    // The stat is a bonus on top of the full rate: 0 leaves the amount as it is, and half of
    // kFullRate turns 100 into 150.
    onHeal(amount * (kFullRate + owner_->getStat(STAT::HealingReceived)) / kFullRate);
}

void CharHpBarObject::onHpDrain(FloatsInteger dealtDamage)
{
    // A rate of 0 must not reach onHeal(), which would show a heal of 0 and tell the delegates.
    if (const FloatsInteger rate = owner_->getStat(STAT::HealthDrain); rate > 0) onHeal(dealtDamage * rate / kFullRate);
}

void CharHpBarObject::hpRecovery()
{
    // Heals by the whole maximum and relies on the cap in onHeal(). The dead stay at 0, so a
    // revival has to come before this call.
    if (!baseHp_.isZero()) onHeal(baseHp_);
}

void CharHpBarObject::onDeath()
{
    setVisible(false);
    if (bossBar_) bossBar_->deathHPBar();
}

void CharHpBarObject::tellScoreDelegates()
{
    scoreDelegates_.tell([this](UIScoreDelegate& delegate) { delegate.updateScoreBar(this); });
}

// ---- Display

void CharHpBarObject::updateUI()
{
    if (!bossMode_)
        showPercent(hpGauge_, hpText_, getHPPercent());
    else if (bossBar_)
        bossBar_->updateHPBar(BossPanel::HPType::HP, hp_, baseHp_);
}

void CharHpBarObject::onShield(FloatsInteger total, FloatsInteger remaining)
{
    // Note the order of the arguments: the panel takes the remaining value first, this method the
    // total.
    if (bossMode_) {
        if (bossBar_) bossBar_->updateHPBar(BossPanel::HPType::Shield, remaining, total);
        return;
    }
    // The shield's gauge and text replace the health text while any shield remains. The percentage
    // is calculated only then, so a total of 0 is never divided by.
    const bool isShielded = remaining > 0;
    hpText_->setVisible(!isShielded);
    shieldText_->setVisible(isShielded);
    shieldGauge_->setVisible(isShielded);
    if (isShielded) showPercent(shieldGauge_, shieldText_, percentOf(remaining, total));
}

// A boss's own label runs hidden, so its sum ends at the same time as anybody else's.
void CharHpBarObject::showNumber(Number& number, NumberKind kind, FloatsInteger amount)
{
    if (owner_->isHeroSide()) return;
    // Numbers that follow quickly are added up: a hit of 50 and one of 30 half a second later show
    // 50, then 80.
    number.sum += amount;
    // The cast requires NumberKind and HPActionType to keep matching values.
    if (bossBar_) bossBar_->playActionHPBar(BossPanel::HPActionType(kind), number.sum);

    const bool isCritical = kind == NumberKind::Critical;
    Text* label = number.label;
    // Also cancels the pending clear() of the previous number, which would otherwise wipe the
    // running sum too early.
    label->stopActions();
    label->setVisible(true);
    label->setString(number.sum.toString());
    label->setColor(isCritical ? Color::red : kind == NumberKind::Heal ? Color::green : Color::white);
    label->setScale(isCritical ? 2.5f : 1.8f);
    // A normal number shrinks for 0.15 s and stays 0.75 s, so the sum ends 0.9 s after the last
    // hit. A critical one holds its red, large form for 0.1 s before it shrinks and turns white.
    Action* settle = isCritical ? sequence({wait(0.1f), together({scaleTo(0.07f, 1), tintTo(0.07f, Color::white)})}) : scaleTo(0.15f, 1);
    label->runAction(sequence({settle, wait(kNumberStays), call([&number] { clear(number); })}));
}

void CharHpBarObject::clear(Number& number)
{
    // The sum goes together with the label, so the next number starts from 0.
    number.sum = 0;
    number.label->stopActions();
    number.label->setString("");
    number.label->setVisible(false);
}
