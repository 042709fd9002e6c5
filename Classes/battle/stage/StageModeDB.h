#pragma once

#include "battle/stage/StageModeData.h"
#include "data/Rows.h"
#include "data/UnitData.h"

namespace DB {

/// The zones of the stage with the player's progress. The endless zone numbers share a thousand rows.
class StageModeDB : public UnitData {
public:
    static constexpr Type kType = StageMode;

    using Zone = Struct::Renew::StageModeData;
    using Setting = Struct::Renew::ZoneSetData;
    using Reward = Struct::Renew::ZoneRewardData;
    using DropCode = Struct::Renew::StageDropCodeData;

    StageModeDB();
    void clear() override;

    static int getTableZone(int zoneNumber);  ///< 1001 is 1, 2000 is 1000

    Zone* getStageData(int zoneNumber);                   ///< with that number's reward; keeps the progress
    Zone* setStageData(int zoneNumber);                   ///< makes the record represent that number, not yet played
    std::vector<Zone*> getStageDataList(int zoneNumber);  ///< the hundred that includes it
    const DropCode* getStageDropData(int zoneNumber) const { return dropCodes_.find(zoneNumber); }
    const Setting* getZoneSettingData(int settingId) const { return settings_.find(settingId); }
    std::vector<Setting*> getZoneSettingDataList() { return settings_.all(); }

private:
    void load(const TSqliteConnection& connection) override;
    void linkReward(Zone& zone, int zoneNumber) const;

    Zone* syncZone(const engine::json::Value& object);
    void syncUserZoneList(const engine::json::Value& list);
    void syncUserZoneData(const engine::json::Value& object);
    void syncUserLastZoneData(const engine::json::Value& object);
    void syncZoneReward(const engine::json::Value& object);
    void syncDrop(const engine::json::Value& entry);

    Rows<Zone, &Zone::Zone> zones_;
    Rows<Setting> settings_;
    Rows<Reward, &Reward::Zone> staticRewards_;
    Rows<Reward, &Reward::Zone> repeatingRewards_;
    Rows<DropCode, &DropCode::ZoneNum> dropCodes_;
};

}  // namespace DB
