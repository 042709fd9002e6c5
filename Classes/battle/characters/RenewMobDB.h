#pragma once

#include "battle/characters/MobData.h"
#include "data/Rows.h"
#include "data/UnitData.h"

namespace DB {

/// The monsters with their stats, and the groups for waves and boss fights.
class RenewMobDB : public UnitData {
public:
    static constexpr Type kType = RenewMob;
    using MobData = Struct::Renew::MobData;

    RenewMobDB();
    void clear() override;

    std::vector<const MobData*> getMobDataList(Enums::MobType type, int mobSettingId) const;
    const MobData* getMobData(Enums::MobType type, int mobSettingId, int charType) const;  ///< the first of that type

private:
    void load(const TSqliteConnection& connection) override;
    void link(Enums::MobType type, Rows<MobData>& settings);

    Rows<MobData> waves_;
    Rows<MobData> bosses_;
    Rows<Struct::Renew::MobStatData, &Struct::Renew::MobStatData::MobStatSettingId> stats_;
    Rows<Struct::Renew::MobInfoData> infos_;
    std::map<std::pair<Enums::MobType, int>, std::vector<const MobData*>> bySetting_;
};

}  // namespace DB
