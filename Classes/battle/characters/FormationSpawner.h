#pragma once

#include "battle/characters/CharDelegates.h"
#include "battle/characters/CharInfoData.h"
#include "engine/core/Geometry.h"
#include "foundation/UIComponentBase.h"
#include "modes/ModeType.h"

class CharObject;

/// Base of the components that put one side on the battle field. Reports the outcome when that whole side has died.
class FormationSpawner : public UIComponentBase, public ObjectStateDelegate {
public:
    void playAction(CharCode action);  ///< for all that are alive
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
    CharObject* takeCharacter(CharType kind, CharInfoData info);  ///< for this side, with the lines of its position; null without a field
    /// A hero of the player or an opponent, with its figure and skin, but not yet spawned. The info has its id, level, grade and place.
    CharObject* takeHero(CharType kind, CharInfoData info, int skinId);
    std::vector<CharObject*> getLiving() const;
    void resetSpawned();
    static void waitFor(std::size_t count);  ///< holds play until that many are in place

private:
    IdentityType side_;
    ModeType mode_ = ModeType::None;
    std::vector<engine::Hold<CharObject>> spawned_;
};

/// Base of the components that spawn the monsters of a fight.
class MonsterSpawner : public FormationSpawner {
public:
    MonsterSpawner() : FormationSpawner(IdentityType::Mob) {}

    // Call these three in this order at the start of a fight.
    virtual void resetSpawnMonsters() { resetSpawned(); }
    virtual void addSpawnMonstersCount() = 0;                            ///< makes play wait for them
    virtual void reloadSpawnMonsters(int keys = 0, int kcoins = 0) = 0;  ///< drops are used only on the stage
};
