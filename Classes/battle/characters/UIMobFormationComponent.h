#pragma once

#include "battle/characters/FormationSpawner.h"
#include "battle/characters/MobData.h"

/// Puts the monsters of a wave, a stage boss, a dungeon or a tower floor on the battle field, as strong as their zone requires.
class UIMobFormationComponent : public MonsterSpawner {
public:
    using MobData = DB::Struct::Renew::MobData;

    /// The drops of one monster.
    struct DropItem {
        int keys = 0;
        int kcoins = 0;
    };

    void addSpawnMonstersCount() override { waitFor(getSpawnMonsters().size()); }
    void reloadSpawnMonsters(int keys = 0, int kcoins = 0) override;

    std::vector<const MobData*> getSpawnMonsters() const;
    static std::vector<DropItem> getDropItems(int count, int keys, int kcoins);  ///< random shares; at least one
    void testSpawn();                                                            ///< the current zone's wave, for the test scene

private:
    struct Fight {
        DB::Enums::MobType kind = DB::Enums::MobType::None;
        int mobSettingId = 0;
        int zone = 1;
        int waveAttack = 0;
        int waveHealth = 0;
    };

    Fight getFight() const;
    static Fight getStageFight(bool boss);
    static std::vector<const MobData*> getMonsters(const Fight& fight);
    void spawn(const Fight& fight, DropItem drops);
    CharObject* setMonster(const Fight& fight, const MobData& mob);
};
