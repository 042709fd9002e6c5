#pragma once

#include "battle/characters/CharDelegates.h"
#include "battle/characters/CharInfoData.h"
#include "engine/core/Geometry.h"
#include "foundation/UIComponentBase.h"
#include "modes/ModeType.h"

class CharObject;

/// Base of what puts one side on the battle field, and reports the fight's outcome when all of that side have died.
class FormationSpawner : public UIComponentBase, public ObjectStateDelegate {
public:
    void playAction(CharCode action);  ///< for all who live
    std::vector<CharObject*> getSpawned() const;
    engine::Vec2 getPosition(int position) const;

    void state(CharCode code) override;
    bool init() override;
    void onAdd() override;
    void onRemove() override;

protected:
    explicit FormationSpawner(IdentityType side) : side_(side) {}
    void createUI() override {}

    ModeType getModeType() const { return mode_; }
    CharObject* takeCharacter(CharType kind, CharInfoData info);  ///< of this side, with the lines of its position; null without a field
    /// A hero of the player's or of an opponent, dressed and armed, but not yet spawned. The info names it, its rank and its place.
    CharObject* takeHero(CharType kind, CharInfoData info, int skinId);
    std::vector<CharObject*> getLiving() const;
    void resetSpawned();
    static void waitFor(std::size_t count);  ///< play is held until so many stand

private:
    IdentityType side_;
    ModeType mode_ = ModeType::None;
    std::vector<engine::Hold<CharObject>> spawned_;
};

/// Base of what brings in the monsters of a fight.
class MonsterSpawner : public FormationSpawner {
public:
    MonsterSpawner() : FormationSpawner(IdentityType::Mob) {}

    // A fight begins with these three, in this order.
    virtual void resetSpawnMonsters() { resetSpawned(); }
    virtual void addSpawnMonstersCount() = 0;                            ///< play waits for them
    virtual void reloadSpawnMonsters(int keys = 0, int kcoins = 0) = 0;  ///< the drops count in the stage only
};
