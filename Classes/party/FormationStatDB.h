#pragma once

#include "data/Ladders.h"
#include "data/Rows.h"
#include "data/UnitData.h"
#include "party/FormationStatData.h"

namespace DB {

/// The formation groups with their stats and prices, and the player's levels of them.
class FormationStatDB : public UnitData {
public:
    using Group = Struct::FormationStat::GroupData;
    static constexpr Type kType = FormationStat;

    FormationStatDB();
    void clear() override;

    Group* find(int groupId) const { return groups_.find(groupId); }
    std::vector<Group*> all();  ///< by id

private:
    void load(const TSqliteConnection& connection) override;
    void linkedList();
    void reloadFormationStats(Group& group);
    void setLevel(Group& group, int level);
    void syncGroup(const engine::json::Value& record);

    Rows<Group> groups_;
    Rows<Struct::FormationStat::StatData> stats_;
    Ladders<Struct::FormationStat::BuildupData, &Struct::FormationStat::BuildupData::FormationGroupId> prices_;
};

}  // namespace DB
