#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "wagon/WagonData.h"

#include <optional>

namespace DB {

/// The wagon's grades, the player's wagon, and the requests that change it. Screens go through the WagonController.
class WagonDB : public UnitData {
public:
    static constexpr Type kType = Wagon;
    using Done = engine::Callback<void(Struct::WagonInfoData*)>;  ///< null after a refusal or a failure

    WagonDB();
    void clear() override;

    Struct::WagonInfoData* getWagonData() { return wagon_ ? &*wagon_ : nullptr; }

    // The wood is taken at once and given back if the server refuses.
    void buildupWagon(Done done);
    void upgradeWagon(Done done);
    void collectWagon(Done done);
    void adCollectWagon(Done done);

private:
    void load(const TSqliteConnection& connection) override;
    std::vector<Struct::WagonInfoData*> getWagonDataList();
    void syncUserDataList(const engine::json::Value& list);
    void syncWagon(const engine::json::Value& record);
    void read(const engine::json::Value& record);

    std::optional<Struct::WagonInfoData> wagon_;
    Rows<Struct::WagonLevelData> levels_;
};

}  // namespace DB
