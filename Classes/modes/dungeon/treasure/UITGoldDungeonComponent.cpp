/*
 * Keeps ten sacks on the field and bursts a random one at a tap, wherever the tap lands. Each tick
 * refills the field and runs the clock. The run is cleared when the kills reach the level's count
 * and fails when the time runs out.
 */
#include "engine/core/Random.h"
#include "foundation/FindComponent.h"
#include "modes/dungeon/treasure/UITreasureComponentBase.h"

using namespace engine;

/// The gold game: every tap bursts one of ten sacks, and another takes its place.
class UITGoldDungeonComponent : public UITreasureComponentBase {
protected:
    void createUI() override;
    void play(float seconds) override;
    void setTouchEvent() override;

private:
    void loadMonsters();
};

namespace {

const ComponentClass<UITGoldDungeonComponent> componentClass("UITGoldDungeonComponent");

constexpr std::size_t kOnField = 10;
const Rect kField{210, 330, 300, 300};

}  // namespace

void UITGoldDungeonComponent::createUI()
{
    setTimer();
    loadMonsters();
}

void UITGoldDungeonComponent::loadMonsters()
{
    while (monsters_.size() < kOnField) {
        DungeonObject* monster = loadMonster();
        monster->setPosition(Vec2{sharedRandom().real(kField.minX(), kField.maxX()), sharedRandom().real(kField.minY(), kField.maxY())});
        monster->setGroundZOrder();
        monster->spawn({}, {}, 0);
    }
}

void UITGoldDungeonComponent::play(float seconds)
{
    // Refills first: at zero countDown() fails the run and empties the field, and a later refill
    // would bring sacks back.
    loadMonsters();
    countDown(seconds);
}

void UITGoldDungeonComponent::setTouchEvent()
{
    // A failed run leaves no sacks and a cleared one has its full count, so later taps do nothing.
    if (monsters_.empty() || killCount_ >= monsterCount_) return;
    DungeonObject* monster = *sharedRandom().pick(monsters_);
    monster->onCollision("death", DungeonObject::MonsterState::Done);
    resetMonster(monster);

    setReward(perKill_ * ++killCount_);
    if (killCount_ == monsterCount_) clearDungeon();
}
