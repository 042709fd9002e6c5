#pragma once

#include "battle/characters/FormationSpawner.h"

#include <map>

namespace DB::Struct::Hero {
struct UserData;
}

/// Puts the player's party for the running mode on the battle field, with all its buffs.
class UIHeroFormationComponent : public FormationSpawner {
public:
    UIHeroFormationComponent() : FormationSpawner(IdentityType::Hero) {}

    // Call these three in this order at the start of a fight.
    void resetSpawnHeroes();     ///< also ends all buffs
    void addSpawnHeroesCount();  ///< makes play wait for them
    void reloadSpawnHeroes();
    void reloadHeroes();  ///< calls all three
    void loadHeroes() { reloadHeroes(); }

    // Between waves, for those alive.
    void setHeroesHeal();
    void resetHeroesFormation();
    void resetHeroesFormationForBossBattle();
    void reloadHeroesDPS();  ///< their damage is counted in every fight except the stage's waves

    // For the test scene.
    void reloadTestSpawnHeroes(const std::map<int, int>& heroIdsByPosition);
    void testSpawn(const DB::Struct::Hero::UserData& hero);

private:
    std::map<int, int> getParty() const;
    CharObject* spawn(int heroId, int position);
    void addTowerStat(CharObject& character) const;
    void addAttributes();
};
