/*
 * Flies keys across a square centred on the crosshair and tests, at a tap, whether one touches the
 * crosshair's box. play() starts a key at an edge or corner and sends it to the opposite point, so
 * its path leads through the middle. A hit raises the combo, which shrinks the crosshair and, past
 * half of the keys, brings power mode with its own reward factor. A key that gets away or a tap
 * that finds none resets the combo, and the run is cleared only if the combo equals the number of
 * keys at the end.
 */
#include "engine/action/Actions.h"
#include "engine/core/Random.h"
#include "foundation/FindComponent.h"
#include "modes/dungeon/ModeDataManager.h"
#include "modes/dungeon/treasure/TreasureWidgets.h"
#include "modes/dungeon/treasure/UITreasureComponentBase.h"

#include <algorithm>

using namespace engine;
using MonsterState = DungeonObject::MonsterState;

/// The key game: keys fly through the crosshair, and with every tap one of two wisps fires at it.
class UITKeyDungeonComponent : public UITreasureComponentBase {
protected:
    void createUI() override;
    void play(float seconds) override;
    void setTouchEvent() override;
    void objectAction(DungeonObject* monster, MonsterState state) override;

private:
    Skeleton* createWisp(float x, float facing);
    void updateUI();
    Vec2 drawStart() const;
    void hit(DungeonObject* monster);
    void miss();
    void actionCrossHair();

    Sprite* crosshair_ = nullptr;
    ComboLabel* comboLabel_ = nullptr;
    Skeleton* nextWisp_ = nullptr;
    Skeleton* otherWisp_ = nullptr;
    int combo_ = 0;
    bool isPowerMode_ = false;
};

namespace {

const ComponentClass<UITKeyDungeonComponent> componentClass("UITKeyDungeonComponent");

constexpr float kReach = 360;  // from the crosshair to the edges of the square that the keys cross

}  // namespace

void UITKeyDungeonComponent::createUI()
{
    crosshair_ = ui::addPicture(mainLayout_, "res/dev/ui/mode/treasure/img/img_crosshair.png",
                                {.at = ui::atShare(Vec2{0.5f, 0.65f}), .name = "crosshair"});
    comboLabel_ = ui::add(mainLayout_, ComboLabel::create(80), ui::at(crosshair_->getPosition() - Vec2{0, 0.8f * kReach}), 1);
    nextWisp_ = createWisp(0.1f, -1);
    otherWisp_ = createWisp(0.9f, 1);
    updateUI();
}

Skeleton* UITKeyDungeonComponent::createWisp(float x, float facing)
{
    const Size screen = mainLayout_->getContentSize();
    auto* wisp = addFigure(mainLayout_, "res/local/spine/dungeon/key/wisp/", {x * screen.width, 0.2f * screen.height});
    wisp->setScaleX(facing);
    wisp->play("idle", true);
    wisp->onComplete([wisp](const Playback& played) {
        // Attacks play once and fall back to idle; the idle loop itself needs no restart.
        if (!played.loop) wisp->play("idle", true);
    });
    return wisp;
}

void UITKeyDungeonComponent::updateUI()
{
    const int toCome = monsterCount_ - spawnedCount_;
    // With 20 keys and 5 spawned, the bar shows 15 and 75 percent. The max() keeps a level without
    // keys from dividing by zero.
    setProgressBar(std::to_string(toCome), 100 * float(toCome) / float(std::max(monsterCount_, 1)));
}

/// Relative to the crosshair. In pattern 1 keys come from the left, in pattern 2 from either side, otherwise from the corners.
Vec2 UITKeyDungeonComponent::drawStart() const
{
    const auto eitherSide = [] { return sharedRandom().integer(0, 1) == 0 ? -kReach : kReach; };
    if (level_.RespawnPoint == 1) return {-kReach, 0};
    return {eitherSide(), level_.RespawnPoint == 2 ? 0 : eitherSide()};
}

void UITKeyDungeonComponent::play(float seconds)
{
    if (!isSpawnDue(seconds)) return;
    const Vec2 start = drawStart();
    DungeonObject* monster = loadMonster();
    monster->setPosition(crosshair_->getPosition() + start);
    monster->setGroundZOrder();
    monster->setScaleX(start.x < 0 ? -1 : 1);
    // The target mirrors the start through the crosshair: a key from (-360, 360) flies to (360,
    // -360).
    monster->spawn({.go = "run"}, crosshair_->getPosition() - start, std::max(getWalkSeconds(), 0.01f));
    updateUI();
}

void UITKeyDungeonComponent::setTouchEvent()
{
    if (isAllDealtWith()) return;  // the last hit is still being shown
    const auto inSight = std::ranges::find_if(
        monsters_, [this](auto* monster) { return monster->isTarget() && monster->getHitBox().intersects(crosshair_->getBoundingBox()); });
    inSight == monsters_.end() ? miss() : hit(*inSight);
    // Runs after the hit or miss, as the size depends on the new combo.
    actionCrossHair();

    nextWisp_->play(format(isPowerMode_ ? "attack_power_%02d" : "attack_%02d", sharedRandom().integer(1, 3)), false);
    // The two wisps take turns.
    std::swap(nextWisp_, otherWisp_);
}

void UITKeyDungeonComponent::hit(DungeonObject* monster)
{
    ++killCount_;
    // With 21 keys the half is 10, so power mode begins with the eleventh hit in a row.
    isPowerMode_ = ++combo_ > monsterCount_ / 2;
    isPowerMode_ ? comboLabel_->setPowerCombo(combo_) : comboLabel_->setNormalCombo(combo_);
    // Here Engaged goes with a key that was hit, while objectAction() takes Done as a miss.
    monster->onCollision(isPowerMode_ ? "death_01" : "hit_01", MonsterState::Engaged, isPowerMode_);
    resetMonster(monster);
    setReward((rewardTotal_ + perKill_ * (isPowerMode_ ? ModeDataManager::kPowerFactor : 1)).toInt());
}

void UITKeyDungeonComponent::miss()
{
    combo_ = 0;
    comboLabel_->setMiss();
    // A running scaleTo would overwrite the size. When a key gets away, actionCrossHair() doesn't
    // follow, so the full size has to be restored here.
    crosshair_->stopActions();
    crosshair_->setScale(1);
}

/// The crosshair shrinks as the combo grows.
void UITKeyDungeonComponent::actionCrossHair()
{
    // A combo of 20 gives 0.9, and from 180 on it stays at 0.1. The smaller box also makes hits
    // harder, as setTouchEvent() tests against it.
    const float scale = std::max(0.1f, 1 - float(combo_) * 0.005f);
    crosshair_->stopActions();
    crosshair_->setScale(scale);
    crosshair_->runAction(sequence({scaleTo(0.025f, 0.85f * scale), scaleTo(0.06f, scale)}));
}

void UITKeyDungeonComponent::objectAction(DungeonObject* monster, MonsterState state)
{
    if (state == MonsterState::Done) {
        resetMonster(monster);
        isPowerMode_ = false;
        miss();
    }
    if (isAllDealtWith()) combo_ == monsterCount_ ? clearDungeon() : failDungeon();
}
