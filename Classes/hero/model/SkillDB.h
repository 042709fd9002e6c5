#pragma once

#include "data/Ladders.h"
#include "data/Rows.h"
#include "data/UnitData.h"
#include "hero/model/SkillData.h"

namespace DB {

/// The skills and passives of heroes and monsters, with the player's levels.
class SkillDB : public UnitData {
public:
    static constexpr Type kType = Skill;
    using SetData = Struct::Skill::SetData;

    SkillDB();
    void clear() override;

    // Null if the table lacks it.
    SetData* find(int id) const { return settings_.find(id); }
    const std::vector<SetData*>& getSetDataList(int charId) const;  ///< by the grade that unlocks them
    SetData* getSetData(int charId, int grade) const;
    Struct::Skill::TypeData* getTypeData(int target) const { return types_.find(target); }
    Struct::Skill::InfoData* getInfoData(int skillId) const { return infos_.find(skillId); }
    Struct::Skill::BuffData* getBuffData(int buffId) const { return buffs_.find(buffId); }
    const Struct::Skill::UpgradeData* getUpgradeData(int rank, int buildUp) const { return upgrades_.find(rank, buildUp); }

    /// Pays for the next level and sends the request. The callback gets the skill if it was raised, otherwise null.
    void buildup(int id, const engine::Callback<void(SetData*)>& done = {});

private:
    void load(const TSqliteConnection& connection) override;
    SetData* syncLevel(const engine::json::Value& record);
    void syncSkillList(const engine::json::Value& list);
    void syncSkillData(const engine::json::Value& record);

    Rows<Struct::Skill::TypeData, &Struct::Skill::TypeData::Target> types_;
    Rows<Struct::Skill::InfoData> infos_;
    Rows<Struct::Skill::BuffData> buffs_;
    Ladders<Struct::Skill::UpgradeData, &Struct::Skill::UpgradeData::Rank> upgrades_;
    Rows<SetData> settings_;
    std::unordered_map<int, std::vector<SetData*>> byCharacter_;
};

}  // namespace DB
