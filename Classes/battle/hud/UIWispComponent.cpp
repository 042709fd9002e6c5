/*
 * Lets the wisp attack when the player taps, or by itself at the rate of a buff. Both ways end in
 * playAttack, which picks the target, limits the hits per second and deals the damage through the
 * wisp's character, while the panel here plays the animation. The damage is the sum of the heroes'
 * getPlayAd values, multiplied during a fever. timeUpdate drives the automatic attacks as well as
 * the limit, so the component stays registered for time events from onAdd to onRemove.
 */
#include "battle/hud/UIWispComponent.h"

#include "app/GameController.h"
#include "app/TimeEventManager.h"
#include "battle/characters/CharDPS.h"
#include "battle/characters/HitEffectObject.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/StageController.h"
#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "events/missions/Goals.h"
#include "foundation/FindComponent.h"
#include "foundation/KorvoObjectController.h"
#include "foundation/UIScreenTouch.h"
#include "menu/BottomMenuController.h"
#include "ui/ScreenComponents.h"
#include "ui/UIController.h"
#include "ui/widgets/UIAnimPanel.h"
#include "wagon/buffs/FunctionBuffData.h"

using namespace engine;

namespace {

const ComponentClass<UIWispComponent> componentClass("UIWispComponent");

constexpr Vec2 kPlace{50, 651};  // below the side buttons, even if their column is full
constexpr int kOrder = 6000;
constexpr int kAttacksPerSecond = 10;
constexpr int kFeverFactor = 2;
constexpr int kHitEffect = 4011;
constexpr int kFeverHitEffect = 4012;

/// The character that deals and counts the wisp's hits; the panel only shows it.
CharObject* body() { return KorvoObjectController::getInstance()->findWispObject(); }

bool isStageWave() { return PlayMode::getModeType() == ModeType::Stage && !StageController::getInstance()->isStageBoss(); }

}  // namespace

UIWispComponent* UIWispComponent::find() { return findOnField<UIWispComponent>("UIWispComponent"); }

void UIWispComponent::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    TimeEventManager::getInstance()->setBasicDelegate(this);
    addListener(UIScreenTouch::kTapped, [this] { tapped(); });
    addListener(CharEvent::kFormed, [this] { reloadDamage(); });
    complete();
}

void UIWispComponent::onRemove()
{
    TimeEventManager::getInstance()->removeBasicDelegate(this);
    UIComponentBase::onRemove();
}

void UIWispComponent::createUI()
{
    panel_ = UIAnimPanel::create();
    panel_->setName("UICharWisp");
    panel_->setPosition(kPlace);
    UIController::getInstance()->addGameUI(panel_, kOrder);
    panel_->loadAnimation("res/local/spine/wisp/wisp_fire/");
    // Returns to idle after any other animation; idle itself loops and needs no restart. The
    // callback belongs to the panel, so it takes a plain pointer: a Hold in it would keep the
    // panel alive through itself.
    panel_->animCompleteCallback([panel = panel_.get()](const std::string& animation, const Playback&) {
        if (animation != "idle") panel->playAnimation("idle", true);
    });
    playWispAnimation("idle", true);
    if (body()) body()->setActiveType(ActiveType::Spawn);
}

void UIWispComponent::playWispAnimation(std::string_view animation, bool loop) { panel_->playAnimation(animation, loop); }
void UIWispComponent::setAnimVisible(bool visible) { panel_->setAnimationVisible(visible); }

// ---- Attacks

void UIWispComponent::tapped()
{
    const ModeType mode = PlayMode::getModeType();
    if (mode != ModeType::Stage && mode != ModeType::BossDungeon && mode != ModeType::RelicDungeon) return;
    // On a stage, taps while a bottom menu is open are not attacks.
    if (mode == ModeType::Stage && BottomMenuController::getInstance()->getBottomMenu() != BottomMenuController::kNone) return;
    playAttack();
    // Taps in ordinary stage waves don't count towards the goal; those at a stage boss and in the
    // two dungeons do.
    if (isStageWave()) return;
    reportGoal(GoalType::WispAttacks);
}

void UIWispComponent::timeUpdate(float seconds)
{
    // The limit works in fixed windows of a second, so hits at the end of one window don't reduce
    // the next.
    if ((windowTime_ += seconds) >= 1) {
        windowTime_ = 0;
        attacksInWindow_ = 0;
    }
    // At a rate of 4 an attack is due after 0.25 seconds, as 0.25 * 4 is 1. One update makes at
    // most one attack and drops the time left over. Without a rate no time is collected.
    if (autoRate_ <= 0 || (autoElapsed_ += seconds) * autoRate_ < 1) return;
    autoElapsed_ = 0;
    playAttack();
}

void UIWispComponent::setFunctionBuffData(const DB::Struct::FunctionBuffData* autoTap)
{
    if (!autoTap) return resetBuff();
    autoRate_ = autoTap->FunctionDetails;
}

void UIWispComponent::playAttack()
{
    if (!body() || GameController::getInstance()->isPlayHeld()) return;
    // The target is kept from hit to hit and only looked for again when it is gone, dead or on the
    // heroes' side.
    if (!target_ || !target_->isAlive() || target_->isHeroSide())
        target_ = KorvoObjectController::getInstance()->findTargetMinPosition(IdentityType::Mob);
    CharObject* target = target_.get();
    // Taps and automatic attacks share the 10 hits of a window. The count goes up after this
    // check, so an attack without a target uses none of them.
    if (!target || attacksInWindow_ >= kAttacksPerSecond) return;
    ++attacksInWindow_;

    // Worked out for every hit, so changes in the party count at once. It has to be set before the
    // hit, which is given this character as the attacker. A sum of 300 becomes 600 in a fever.
    body()->setPlayAd(getDamage() * (fever_ ? kFeverFactor : 1));
    target->hit(body(), 1);
    playWispAnimation(format("attack_%02d", sharedRandom().integer(1, 3)), false);
    HitEffectObject::show(*target, fever_ ? kFeverHitEffect : kHitEffect);
}

FloatsInteger UIWispComponent::getDamage() const
{
    FloatsInteger sum;
    for (const CharObject* hero : KorvoObjectController::getInstance()->findCharBattle(IdentityType::Hero)) sum += hero->getPlayAd();
    return sum;
}

// Runs when CharEvent::kFormed arrives, and sets the plain sum without the fever factor, which
// playAttack applies itself.
void UIWispComponent::reloadDamage()
{
    if (!body()) return;
    body()->setPlayAd(getDamage());
    // In ordinary stage waves the wisp's damage count is reset; in other fights it is reloaded.
    isStageWave() ? resetWispDPS() : body()->getCharDPS()->reloadDPS();
}

void UIWispComponent::resetWispDPS()
{
    if (body()) body()->getCharDPS()->reset();
}
