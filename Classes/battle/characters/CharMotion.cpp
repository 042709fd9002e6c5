/*
 * Turns a character's state codes into skeleton animations. A code given to playMotion() goes
 * through states_ to a handler set in init(), which plays a motion of the figure or shows or hides
 * an effect. motion_ holds the figure's latest motion, and the handlers check it to avoid
 * restarting a loop or animating the dead. Effects are separate skeletons, created on first use
 * and then hidden and reused until reset(). Finished animations and events other than sounds go on
 * to the delegate, which drives the fight from them.
 */
#include "battle/characters/CharMotion.h"

#include "app/AudioManager.h"
#include "app/GameController.h"
#include "battle/characters/SpineManager.h"
#include "engine/action/Actions.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/scene/Timing.h"
#include "ui/ColorHelper.h"
#include "ui/UIController.h"
#include "wagon/buffs/FunctionBuffController.h"

#include <algorithm>

using namespace engine;

namespace {

struct EffectLook {
    const char* folder;
    const char* bone;
    // Subtracted from the bone's height: with 50, a bone at (0, 120) puts the effect at (0, 70).
    float below;
    const char* animation;  // "create" is followed by "idle"
    // Must be false for "create", as "idle" is started when it completes.
    bool loop;
};

// In the order of CharMotion::Effect.
constexpr EffectLook kEffectLooks[] = {
    {"res/local/spine/character/fx/bounce/", "", 0, "idle", false},
    {"res/local/spine/character/fx/tombstone/", "", 0, "", false},
    {"res/local/spine/character/fx/invul/", "he_point", 50, "idle", true},
    {"res/local/spine/character/fx/invul_angelic/", "pos_foot", 0, "create", false},
    {"res/local/spine/character/fx/barrier/", "he_point", 50, "create", false},
};

constexpr float kBlendSeconds = 0.125f;
// Each pair works in one direction, so a way back needs its own entry. Death is in no pair.
constexpr std::pair<const char*, const char*> kBlends[] = {
    {"idle", "run"},   {"idle", "attack_01"}, {"idle", "attack_02"}, {"idle", "skill"},     {"home", "idle"},
    {"spawn", "idle"}, {"run", "idle"},       {"attack_01", "idle"}, {"attack_02", "idle"}, {"skill", "idle"},
};

// Attacks at shorter intervals are played faster, up to a limit.
constexpr float kPlainInterval = 1.2f;
// Keeps the divisor in getTimeScale() above zero and limits the speed-up to 1.2 / 0.05 = 24 times.
constexpr float kShortestInterval = 0.05f;

}  // namespace

bool CharMotion::init()
{
    const auto on = [this](CharCode state, auto enter) { states_.on(state, CharCode::Init, [enter](const auto&) { enter(); }); };
    // Idle and Run may be requested on every frame: playLoop() ignores a loop that is already
    // playing.
    on(CharCode::Idle, [this] { playLoop(CharCode::Idle, "idle"); });
    on(CharCode::Run, [this] { playLoop(CharCode::Run, "run"); });
    // Unlike Idle and Run, this also brings back a dead figure, because only Home itself is
    // checked.
    on(CharCode::Home, [this] {
        if (motion_ != CharCode::Home) play(CharCode::Home, "home", true);
    });
    on(CharCode::Spawn, [this] {
        GameController::getInstance()->onReadyObject(getCharOwner());
        play(CharCode::Spawn, "spawn", false);
    });
    // There is no check for a running attack, so each request starts a new swing, with about even
    // odds for the two animations.
    on(CharCode::Attack, [this] { play(CharCode::Attack, sharedRandom().fraction() > 0.5f ? "attack_01" : "attack_02", false); });
    on(CharCode::Skill, [this] {
        if (motion_ != CharCode::Death) play(CharCode::Skill, "skill", false);
    });
    // The worn effects are hidden even if death is already playing. Smoke and tombstone are left
    // alone.
    on(CharCode::Death, [this] {
        if (motion_ != CharCode::Death) play(CharCode::Death, "death", false);
        for (const Effect worn : {Invulnerable, Angelic, Barrier}) hideEffect(worn);
    });
    // Calls play() directly, because playLoop() refuses to leave Death. The tombstone goes first,
    // which makes the figure visible again even when it is already idle.
    on(CharCode::Regen, [this] {
        playTombStone(false);
        if (motion_ != CharCode::Idle) play(CharCode::Idle, "idle", true);
    });
    // Ends running actions such as fades. motion_ stays, so asking for the same loop again still
    // does nothing.
    on(CharCode::Stop, [this] {
        if (figure_) figure_->stopActions();
        for (const auto& effect : effects_) {
            if (effect) effect->stopActions();
        }
    });
    on(CharCode::Tombstone, [this] { playTombStone(true); });
    on(CharCode::Smoke, [this] { showEffect(Smoke); });
    on(CharCode::SpawnHoly, [this] { playHoly(Invulnerable); });
    on(CharCode::SpawnHolyEnd, [this] { hideEffect(Invulnerable); });
    on(CharCode::PlayHoly, [this] { playHoly(Angelic); });
    on(CharCode::PlayHolyEnd, [this] { hideEffect(Angelic); });
    on(CharCode::Shield, [this] {
        if (motion_ != CharCode::Death) showEffect(Barrier);
    });
    on(CharCode::ShieldEnd, [this] { hideEffect(Barrier); });
    return true;
}

// ---- The figure

void CharMotion::setMotion(std::string_view folder, std::string_view skin)
{
    // The old figure and its effects go first. If the new one can't be loaded, the character stays
    // without a figure, though motion_ is still tracked.
    reset();
    figure_ = SpineManager::getInstance()->getAnimation(folder);
    if (!figure_) return;
    getCharOwner()->addChild(figure_, 0, folder);
    setSkin(skin);
    initializeAnimMix();
}

void CharMotion::reset()
{
    // Without this, a new figure's first Idle could be taken for one already playing and be
    // skipped.
    motion_ = CharCode::Init;
    // The member is emptied before the removal, while the returned hold keeps the skeleton alive
    // until remove() is done.
    if (figure_) std::exchange(figure_, nullptr)->remove();
    for (auto& effect : effects_) {
        if (effect) std::exchange(effect, nullptr)->remove();
    }
}

void CharMotion::initializeAnimMix()
{
    for (const auto& [from, to] : kBlends) figure_->setBlend(from, to, kBlendSeconds);

    Skeleton* figure = figure_;
    // ifAlive drops the callback when this component no longer exists.
    figure->onComplete(ifAlive(this, [this](const Playback& playback) { completed(playback); }));
    figure->onEvent(ifAlive(this, [this, figure](const SkeletonEvent& event) {
        // Sounds are handled here, muted while a popup is open. Every other event is the
        // delegate's to interpret.
        if (event.name != "sound") {
            if (delegate_) delegate_->eventListener(figure->getName(), event.name, event);
        } else if (!UIController::getInstance()->isOpenPopup()) {
            AudioManager::getInstance()->playSound(event.number);
        }
    }));
}

// Also called by play() for an animation that doesn't exist. The fade after death is undone by the
// next play().
void CharMotion::completed(const Playback& playback)
{
    if (playback.animation == "death") figure_->runAction(fadeOut(0.25f));
    if (delegate_) delegate_->completeListener(figure_->getName(), playback.animation, playback);
}

void CharMotion::setSkin(std::string_view skin)
{
    if (figure_) figure_->setSkin(skin);
}

void CharMotion::setGray(bool gray)
{
    // A dead figure keeps its colour, whichever way the switch goes.
    if (figure_ && motion_ != CharCode::Death) ::Color::ColorHelper::setGray(figure_, gray);
}

Vec2 CharMotion::getBonePoint(std::string_view bone) const
{
    const BonePose pose = figure_ ? figure_->getBone(bone) : BonePose();
    return {pose.x, pose.y};
}

// The size is the bone's scale, so the area is set by scaling the bone in the skeleton.
Size CharMotion::getBoneArea(std::string_view bone) const
{
    const BonePose pose = figure_ ? figure_->getBone(bone) : BonePose();
    return {pose.scaleX, pose.scaleY};
}

// Needs motion_ to be set already. An attack interval of 0.6 seconds gives 1.2 / 0.6 = 2 times the
// game speed; one of 2 seconds is clamped to 1.2 and plays at plain game speed. It is read when a
// motion starts, so a later change of speed shows from the next motion on.
float CharMotion::getTimeScale() const
{
    const float speed = FunctionBuffController::getInstance()->getGameSpeed();
    if (motion_ != CharCode::Attack) return speed;
    const auto interval = float(getCharOwner()->getStat(STAT::AttackInterval).toDouble() / STAT::kFullRate);
    return speed * kPlainInterval / std::clamp(interval, kShortestInterval, kPlainInterval);
}

void CharMotion::play(CharCode motion, std::string_view animation, bool loop)
{
    // Set before anything else, since getTimeScale() depends on it, and even without a figure.
    const bool wasDead = std::exchange(motion_, motion) == CharCode::Death;
    if (!figure_) return;
    // Stops the fade that followed death, which would otherwise go on making the figure
    // transparent.
    if (wasDead) {
        figure_->stopActions();
        figure_->setOpacity(255);
    }
    figure_->setVisible(true);
    figure_->setTimeScale(getTimeScale());
    if (figure_->play(animation, loop)) return;
    log::once("%s has no animation \"%s\"", figure_->getName(), animation);
    if (loop) return;

    // Otherwise the character would wait for its end forever.
    post(ifAlive(this, [this, motion, missing = Playback{.animation = std::string(animation)}] {
        // Posted, so the end is reported after play() has returned. By then another motion may
        // have begun or the figure may be gone, and the report is dropped.
        if (motion_ == motion && figure_) completed(missing);
    }));
}

void CharMotion::playLoop(CharCode motion, std::string_view animation)
{
    if (motion_ != CharCode::Death && motion_ != motion) play(motion, animation, true);
}

// ---- Its effects

void CharMotion::playTombStone(bool show)
{
    show ? showEffect(Tombstone) : hideEffect(Tombstone);
    if (figure_) figure_->setVisible(!show);
}

// The setting affects only what is seen; CharObject::isHoly() doesn't depend on it.
void CharMotion::playHoly(Effect effect)
{
    if (getCharOwner()->getEnabledActiveHoly()) showEffect(effect);
}

void CharMotion::showEffect(Effect effect)
{
    Skeleton* skeleton = effects_[effect] ? effects_[effect].get() : createEffect(effect);
    if (!skeleton) return;
    // A reused effect may still be fading, like the tombstone, or be hidden, like finished smoke.
    skeleton->stopActions();
    skeleton->setOpacity(255);
    skeleton->setVisible(true);
    skeleton->setTimeScale(FunctionBuffController::getInstance()->getGameSpeed());
    skeleton->play(kEffectLooks[effect].animation, kEffectLooks[effect].loop);
}

void CharMotion::followBones()
{
    // Smoke and tombstone are not moved, so they stay where they were created.
    for (const Effect worn : {Invulnerable, Angelic, Barrier}) {
        if (effects_[worn] && effects_[worn]->isVisible()) effects_[worn]->setPosition(placeOf(worn));
    }
}

Vec2 CharMotion::placeOf(Effect effect) const { return getBonePoint(kEffectLooks[effect].bone) - Vec2{0, kEffectLooks[effect].below}; }

void CharMotion::hideEffect(Effect effect)
{
    if (!effects_[effect]) return;
    // A hidden effect must not go on playing. It is kept for the next showEffect().
    effects_[effect]->clearTracks();
    effects_[effect]->setVisible(false);
}

Skeleton* CharMotion::createEffect(Effect effect)
{
    const EffectLook& look = kEffectLooks[effect];
    Skeleton* skeleton = SpineManager::getInstance()->getAnimation(look.folder);
    if (!skeleton) return nullptr;
    skeleton->setPosition(placeOf(effect));
    skeleton->onEvent([](const SkeletonEvent& event) {
        // Effects are muted while play is held, whereas the figure's sounds depend on an open
        // popup.
        if (event.name == "sound" && !GameController::getInstance()->isPlayHeld()) AudioManager::getInstance()->playSound(event.number);
    });
    // One-time effects clean up after themselves: smoke is hidden and the tombstone fades within a
    // second. The "idle" after "create" loops until hideEffect().
    skeleton->onComplete([skeleton, effect](const Playback& playback) {
        if (effect == Smoke) skeleton->setVisible(false);
        if (effect == Tombstone) skeleton->runAction(fadeOut(1));
        if (playback.animation == "create") skeleton->play("idle", true);
    });
    getCharOwner()->addChild(skeleton, 0, look.folder);
    return effects_[effect] = skeleton;
}
