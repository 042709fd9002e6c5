/*
 * Decides on each frame what a living character does: run home, wait, use a skill, attack or walk
 * to its target. timeUpdate() lets skills act before attacks, and walks only when neither is busy.
 * The end and the events of an animation come back through endPlayAction() and onAnimEvent(),
 * which pass them to the attack or the skills.
 */
#include "battle/characters/CharPlay.h"

#include "battle/characters/HitEffectObject.h"
#include "data/DataHelper.h"
#include "engine/action/Actions.h"
#include "engine/skeleton/SkeletonData.h"
#include "foundation/KorvoObjectController.h"
#include "hero/model/SkillDB.h"
#include "wagon/buffs/FunctionBuffController.h"

using namespace engine;

namespace {

constexpr float kApproach = 1.75f;   // of the remaining distance, each second
constexpr float kReturnSpeed = 500;  // points a second
// Marks the run home, so timeUpdate() can wait for it and a new one can replace it.
constexpr int kReturnTag = 1;

}  // namespace

void CharPlay::timeUpdate(float seconds)
{
    CharObject& owner = *getCharOwner();
    if (owner.hasAction(kReturnTag)) return;
    const CharObject* target = findTarget();
    // Without a target neither skills nor attacks advance.
    if (!target) return owner.setActionState(CharCode::Idle);

    // Skills already count during the first delay, attacks only after it.
    skills_.timeUpdate(seconds);
    if (firstActionDelay_ > 0) {
        firstActionDelay_ -= seconds;
        return;
    }
    attack_.timeUpdate(seconds);
    if (skills_.isAction() || attack_.isAction()) return;

    if (owner.isInRange(*target))
        owner.setActionState(CharCode::Idle);
    else
        walk(*target, seconds);
}

// A target is kept while it is alive on the other side, even if another one comes nearer.
CharObject* CharPlay::findTarget()
{
    CharObject& owner = *getCharOwner();
    if (target_ && target_->isAlive() && target_->getIdentityType() == owner.getOpposingSide()) return getTarget();
    target_ = KorvoObjectController::getInstance()->findCharNearest(owner.getOpposingSide(), &owner);
    // Only reached when the old target is lost, so keeping a target doesn't arm the attack again.
    if (owner.isFirstStrike()) attack_.arm();
    return getTarget();
}

void CharPlay::walk(const CharObject& target, float seconds)
{
    CharObject& owner = *getCharOwner();
    // At 400 points and a frame of 0.1 seconds, it moves 0.175 of the way, 70 points, and slows as
    // it nears. The cap of 1 prevents overshooting after a long frame.
    owner.setPosition(owner.getPosition().mix(target.getPosition(), std::min(seconds * kApproach, 1.f)));
    owner.setActionState(CharCode::Run);
}

void CharPlay::onPlayAction(CharCode code) { getCharOwner()->setActionState(code); }

void CharPlay::endPlayAction(CharCode code)
{
    if (code == CharCode::Attack) attack_.endAttack();
    if (code == CharCode::Skill) skills_.endActiveSkill();
}

void CharPlay::onAnimEvent(const SkeletonEvent& event, CharCode code)
{
    if (code == CharCode::Attack) attack_.onAnimEvent(event);
    if (code == CharCode::Skill) skills_.onAnimEvent(event);
    if (code == CharCode::Death) {
        target_ = nullptr;
        // Returns at once if the character is already dead.
        getCharOwner()->death();
        HitEffectObject::show(*getCharOwner(), event.number);
    }
}

void CharPlay::reloadSkills()
{
    const auto& rows = DB::table<DB::SkillDB>().getSetDataList(getCharOwner()->getInfoData().charId);
    skills_.setCharSkills({rows.begin(), rows.end()});
}

// Ends the active skill but, unlike reset(), doesn't reset the skills or the first delay.
void CharPlay::resetFormation()
{
    target_ = nullptr;
    attack_.reset();
    skills_.endActiveSkill();

    CharObject& owner = *getCharOwner();
    const float way = owner.getPosition().distance(initPoint_);
    owner.stopAction(kReturnTag);
    // Within a point of its place it needn't run.
    if (way < 1) return;
    owner.setActionState(CharCode::Run);
    // 250 points take half a second at normal speed, a quarter at double.
    owner.runAction(moveTo(way / (kReturnSpeed * FunctionBuffController::getInstance()->getGameSpeed()), initPoint_), kReturnTag);
}

void CharPlay::resetFormationForBossBattle()
{
    resetFormation();
    // Also runs when already in place, where resetFormation() returns early.
    getCharOwner()->setActionState(CharCode::Run);
}

void CharPlay::reset()
{
    target_ = nullptr;
    firstActionDelay_ = kFirstActionDelay;
    attack_.reset();
    skills_.reset();
}
