/*
 * Times the normal attack and turns the animation's events into hits and effects. The timer stands
 * still from isAction() starting an attack until endAttack() or reset().
 */
#include "battle/characters/CharAttack.h"

#include "battle/characters/CharPlay.h"
#include "battle/characters/HitEffectObject.h"
#include "engine/skeleton/SkeletonData.h"

void CharAttack::timeUpdate(float seconds)
{
    if (!inAction_) timer_ += seconds;
}

bool CharAttack::isAction()
{
    if (inAction_) return true;
    const CharObject& character = *owner_.getCharOwner();
    const CharObject* target = owner_.getTarget();
    if (!target || !character.isInRange(*target)) return false;
    // A stat equal to kFullRate means one second between attacks.
    if (timer_ < character.getStat(STAT::AttackInterval).toDouble() / STAT::kFullRate) return false;

    owner_.onPlayAction(CharCode::Attack);
    timer_ = 0;
    return inAction_ = true;
}

void CharAttack::onAnimEvent(const engine::SkeletonEvent& event)
{
    // The target is read at the event, so it may differ from the one the attack began with.
    CharObject* target = owner_.getTarget();
    if (!target || target->getIdentityType() != owner_.getCharOwner()->getOpposingSide()) return;
    if (event.name == "damage") target->hit(owner_.getCharOwner(), event.real > 0 ? event.real : 1);
    if (event.name == "effect") HitEffectObject::show(*target, event.number);
}

void CharAttack::reset()
{
    inAction_ = false;
    arm();
}
