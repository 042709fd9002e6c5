#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "modes/tower/WorldBossData.h"

#include <optional>

namespace DB {

/// The world bosses, the one being fought, and the best damage. The server isn't involved.
class WorldBossDB : public UnitData {
public:
    static constexpr Type kType = WorldBoss;

    using Record = Struct::WorldBoss::UserWorldBossData;
    using Look = Struct::WorldBoss::UIData;
    using Info = Struct::WorldBoss::InfoData;
    using Mob = Struct::WorldBoss::MobData;
    using Done = engine::Callback<void(Record*)>;  ///< runs before the call returns, and with null

    WorldBossDB();
    void clear() override;

    Record* getRecord() { return record_ ? &*record_ : nullptr; }  ///< null until the table has loaded
    std::vector<Look*> getUIDataList() { return looks_.all(); }
    const Look* getUIData(int worldBossId) const { return looks_.find(worldBossId); }
    const Info* getInfoData(int worldBossId) const { return infos_.find(worldBossId); }
    const Mob* getMobData(int mobId) { return mobs_.findBy(&Mob::MobId, mobId); }
    std::vector<const Mob*> getMobDataList(int worldBossId);

    void callbackBeginWorldBoss(Done done) { done(nullptr); }
    void callbackEndWorldBoss(const std::string& damage, Done done);  ///< keeps the best result

private:
    void load(const TSqliteConnection& connection) override;
    void ignore(const engine::json::Value&) {}

    std::optional<Record> record_;
    Rows<Look, &Look::WorldBossId> looks_;
    Rows<Info, &Info::WorldBossId> infos_;
    Rows<Struct::WorldBoss::MobStatData> stats_;
    Rows<Mob> mobs_;
};

}  // namespace DB
