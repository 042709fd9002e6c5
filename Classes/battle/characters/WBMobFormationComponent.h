#pragma once

#include "battle/characters/FormationSpawner.h"

/// Puts the world boss's monsters on the battle field: with fixed stats, and health that never runs out.
class WBMobFormationComponent : public FormationSpawner {
public:
    WBMobFormationComponent() : FormationSpawner(IdentityType::Mob) {}

    // A fight begins with these three, in this order.
    void resetSpawnMonsters();
    void addSpawnMonstersCount();                            ///< play waits for them
    void reloadSpawnMonsters(int keys = 0, int kcoins = 0);  ///< they drop nothing

    void onRemove() override;
};
