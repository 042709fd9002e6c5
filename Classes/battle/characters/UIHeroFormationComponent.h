#pragma once

#include "battle/characters/FormationSpawner.h"

#include <map>

namespace DB::Struct::Hero {
struct UserData;
}

/// Puts the player's party of the running mode on the battle field, with all its buffs.
class UIHeroFormationComponent : public FormationSpawner {
public:
    UIHeroFormationComponent() : FormationSpawner(IdentityType::Hero) {}

    // A fight begins with these three, in this order.
    void resetSpawnHeroes();     ///< also ends all buffs
    void addSpawnHeroesCount();  ///< play waits for them
    void reloadSpawnHeroes();
    void reloadHeroes();  ///< all three
    void loadHeroes() { reloadHeroes(); }

    // Between waves, for those who live.
    void setHeroesHeal();
    void resetHeroesFormation();
    void resetHeroesFormationForBossBattle();
    void reloadHeroesDPS();  ///< their damage counts in every fight but the stage's waves

    // For the test scene.
    void reloadTestSpawnHeroes(const std::map<int, int>& heroIdsByPosition);
    void testSpawn(const DB::Struct::Hero::UserData& hero);

private:
    std::map<int, int> getParty() const;
    CharObject* spawn(int heroId, int position);
    void addTowerStat(CharObject& character) const;
    void addAttributes();
};
