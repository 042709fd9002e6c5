#pragma once

#include "battle/characters/FormationSpawner.h"

/// Puts the world boss's monsters on the battle field: with fixed stats, and health that never runs out.
class WBMobFormationComponent : public MonsterSpawner {
public:
    void resetSpawnMonsters() override;
    void addSpawnMonstersCount() override;
    void reloadSpawnMonsters(int keys = 0, int kcoins = 0) override;

    void onRemove() override;
};
