/*
 * Moves one target of a treasure game through its life. spawn() plays the first animation, and
 * when that ends animationEnded() starts the walk, which timeUpdate() carries on. A hit in
 * onCollision() or an attack in arrive() sets lastAnimation_, whose end leads to leave(); a target
 * without an attack leaves as soon as it arrives. leave() reports the outcome and resets the
 * object for its next use.
 */
#include "modes/dungeon/treasure/DungeonObject.h"

#include "app/GameController.h"
#include "app/TimeEventManager.h"
#include "modes/dungeon/treasure/TreasureFigure.h"

using namespace engine;

void DungeonObject::setMotion(const std::string& folder, const std::string& skin)
{
    // A reused object keeps its skeleton if the folder is the same. Otherwise both pointers are
    // set anew below, as removeAll() has taken the old figures away.
    if (body_ && body_->getName() == folder) return;
    removeAll();
    body_ = addFigure(this, folder, {}, skin);
    body_->onComplete([this](const Playback& played) { animationEnded(played.animation); });
    effect_ = type_ == TreasureDungeonType::Key ? addFigure(this, "res/local/spine/dungeon/key/effect/") : nullptr;
}

// Needs setMotion() first, as it uses body_. It doesn't clear walked_ or isMoving_, but relies on
// reset() for that.
void DungeonObject::spawn(Moves moves, Vec2 destination, float seconds)
{
    moves_ = std::move(moves);
    start_ = getPosition();
    destination_ = destination;
    duration_ = seconds;
    setActiveType(ActiveType::Spawn);
    setVisible(true);
    if (effect_) effect_->setVisible(false);
    if (type_ == TreasureDungeonType::Key) body_->setBoneScaleX("Count", getScaleX());  // its text must never be mirrored
    body_->play(moves_.spawn, false);
}

Rect DungeonObject::getHitBox() const
{
    const Size size = body_->getDeclaredSize();
    return {getPosition() - Vec2{size.width, size.height} / 2, size};
}

void DungeonObject::onCollision(const std::string& animation, MonsterState state, bool withEffect)
{
    // An object in its attack is still in the Spawn state, so it can be hit although isTarget() is
    // already false.
    if (getActiveType() != ActiveType::Spawn) return;
    setActiveType(ActiveType::Death);
    state_ = state;
    body_->play(lastAnimation_ = animation, false);
    if (!withEffect || !effect_) return;
    effect_->setVisible(true);
    effect_->play("animation", false);
}

void DungeonObject::animationEnded(const std::string& animation)
{
    if (animation == lastAnimation_) return leave();
    if (animation != moves_.spawn || !isTarget()) return;
    body_->play(moves_.go, true);
    // With 0 seconds the object never moves, which also keeps timeUpdate() from dividing by zero.
    isMoving_ = duration_ > 0;
}

void DungeonObject::timeUpdate(float seconds)
{
    if (!isMoving_ || !isTarget() || GameController::getInstance()->isPlayHeld()) return;
    walked_ += seconds;
    // After 1 of 4 seconds the object is a quarter of the way. The cap at 1 keeps a long frame
    // from carrying it past the destination.
    setPosition(start_.mix(destination_, std::min(walked_ / duration_, 1.f)));
    if (type_ == TreasureDungeonType::Coin) setGroundZOrder();
    if (walked_ >= duration_) arrive();
}

void DungeonObject::arrive()
{
    state_ = moves_.attack.empty() ? MonsterState::Done : MonsterState::Engaged;
    if (moves_.attack.empty()) return leave();
    body_->play(lastAnimation_ = moves_.attack, false);
}

void DungeonObject::leave()
{
    // The report must come first, because reset() clears the state, the position and the callback
    // itself.
    report_(this, state_);
    reset();
}

void DungeonObject::reset()
{
    KorvoObject::reset();
    setObjectType(PObjectType::Dungeon);
    setIdentityType(IdentityType::Mob);
    setCharType(CharType::DungeonNormalMob);
    setPosition(0, 0);
    setGroundZOrder();

    if (body_) body_->clearTracks();
    type_ = TreasureDungeonType::None;
    state_ = MonsterState::None;
    report_ = nullptr;
    lastAnimation_.clear();
    isMoving_ = false;
    walked_ = 0;
}

void DungeonObject::onEnter() { TimeEventManager::getInstance()->setBasicDelegate(this); }

void DungeonObject::onExit() { TimeEventManager::getInstance()->removeBasicDelegate(this); }
