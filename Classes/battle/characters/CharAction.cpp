/*
 * Filters the requested actions by the current one and hands accepted ones to the motion.
 * playAction() decides and begin() switches: it reports the old action to CharPlay as ended, then
 * starts the figure. The animation listeners close the loop, as a finished attack, skill, spawn or
 * home animation asks for Idle, which in turn ends that action.
 */
#include "battle/characters/CharAction.h"

#include "battle/characters/CharPlay.h"

#include <algorithm>

void CharAction::playAction(CharCode code)
{
    CharObject& owner = *getCharOwner();
    const bool isDead = action_ == CharCode::Death;
    switch (code) {
        case CharCode::Init:
            return reset();
        case CharCode::Spawn:
            return begin(code);
        case CharCode::Home:
            if (action_ != code) begin(code);
            return;
        case CharCode::Idle:
            if (!isDead && action_ != code && owner.isAlive()) begin(code);
            return;
        case CharCode::Run:
        case CharCode::Death:
            if (!isDead && action_ != code) begin(code);
            return;
        case CharCode::Attack:
        case CharCode::Skill:
        case CharCode::Hit:
            // There is no check for the same code here, so a second hit or attack restarts its
            // animation.
            if (!isDead) begin(code);
            return;
        case CharCode::Regen:
            if (!isDead) return;
            // Bypasses begin(), so CharPlay gets no end of Death from here; with Idle already
            // stored, a following Idle request does nothing.
            owner.setActiveType(ActiveType::Spawn);
            action_ = CharCode::Idle;
            return owner.getCharMotion()->playMotion(code);
        case CharCode::SpawnHoly:
        case CharCode::SpawnHolyEnd:
        case CharCode::PlayHoly:
        case CharCode::PlayHolyEnd:
        case CharCode::Shield:
        case CharCode::ShieldEnd:
            if (!isDead) owner.getCharMotion()->playMotion(code);
            return;
        default:
            return;
    }
}

// An attack or a skill ends with its animation, even if another one interrupts it.
void CharAction::begin(CharCode code)
{
    // The new code is stored before CharPlay is told, so getPlayAction() already returns it during
    // that call.
    getCharOwner()->getCharPlay()->endPlayAction(std::exchange(action_, code));
    getCharOwner()->getCharMotion()->playMotion(code);
}

void CharAction::completeListener(const std::string&, const std::string& animation, const engine::Playback&)
{
    constexpr std::string_view kLeadToIdle[] = {"home", "spawn", "attack_01", "attack_02", "skill"};
    if (std::ranges::count(kLeadToIdle, animation) > 0) playAction(CharCode::Idle);
}

void CharAction::eventListener(const std::string&, const std::string&, const engine::SkeletonEvent& event)
{
    getCharOwner()->getCharPlay()->onAnimEvent(event, action_);
}
