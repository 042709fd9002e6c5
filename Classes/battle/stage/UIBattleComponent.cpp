/*
 * Ties a fight to the spawners on the field: each command finds the hero formation and the monster
 * spawner anew, and a Side chooses which of them gets it. init() reads the play mode, and
 * onRemove() uses it later to decide what to reset. Between onAdd() and onRemove() the component
 * is registered with BattleController as a delegate.
 */
#include "battle/stage/UIBattleComponent.h"

#include "app/PlayerPrefs.h"
#include "battle/characters/UIHeroFormationComponent.h"
#include "battle/stage/PlayMode.h"
#include "ui/ScreenComponents.h"

namespace {

using Side = UIBattleComponent::Side;

UIHeroFormationComponent* heroesOf(Side side)
{
    // Null means that this side isn't asked for. monstersOf() tests for the opposite side, so Both
    // passes the two tests and reaches both spawners.
    return side == Side::Monsters ? nullptr : findOnField<UIHeroFormationComponent>("UIHeroFormationComponent");
}

}  // namespace

bool UIBattleComponent::init()
{
    if (!UIComponentBase::init()) return false;
    modeType_ = PlayMode::getModeType();
    UIController::getInstance()->changeMenuUI(int(modeType_), true);
    return true;
}

void UIBattleComponent::onAdd()
{
    UIComponentBase::onAdd();
    BattleController::getInstance()->addDelegate(this);
}

void UIBattleComponent::onRemove()
{
    if (modeType_ != ModeType::Stage) PlayerPrefs::getInstance()->resetSyncDungeonData();
    BattleController::getInstance()->removeDelegate(this);
    // stop() may have taken the hold with no start() since, and play must not stay held once this
    // component is gone.
    hold_.release();
    UIComponentBase::onRemove();
}

// --- The two sides

MonsterSpawner* UIBattleComponent::monstersOf(Side side) const
{
    return side == Side::Heroes ? nullptr : findOnField<MonsterSpawner>(getMonsters());
}

/// Both sides are counted before either is spawned, because play must wait for everybody.
void UIBattleComponent::reloadObject(Side side, int keys, int kcoins)
{
    auto* heroes = heroesOf(side);
    auto* monsters = monstersOf(side);
    resetObject(side);
    if (heroes) heroes->addSpawnHeroesCount();
    if (monsters) monsters->addSpawnMonstersCount();
    if (heroes) heroes->reloadSpawnHeroes();
    if (monsters) monsters->reloadSpawnMonsters(keys, kcoins);
}

void UIBattleComponent::resetObject(Side side)
{
    if (auto* heroes = heroesOf(side)) heroes->resetSpawnHeroes();
    if (auto* monsters = monstersOf(side)) monsters->resetSpawnMonsters();
}

void UIBattleComponent::idleObject(Side side)
{
    if (auto* heroes = heroesOf(side)) heroes->playAction(CharCode::Idle);
    if (auto* monsters = monstersOf(side)) monsters->playAction(CharCode::Idle);
}
