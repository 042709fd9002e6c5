#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "events/missions/MissionData.h"

namespace DB {

/// The guide and repeat missions, and which of them the player has collected. The MissionController counts their progress.
class MissionDB : public UnitData {
public:
    static constexpr Type kType = Mission;

    MissionDB();
    void clear() override;

    Struct::MissionData* find(DB::Quest::ContentType type, int missionId) const;

private:
    void load(const TSqliteConnection& connection) override;
    void syncGuide(const engine::json::Value& record);
    void syncRepeat(const engine::json::Value& record);
    void answerNothing(const RowCallback& done) { done(nullptr); }

    Rows<Struct::MissionData, &Struct::MissionData::MissionId> guides_;
    Rows<Struct::MissionData, &Struct::MissionData::MissionId> repeats_;
};

}  // namespace DB
