#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"

namespace DB {

namespace Struct {

/// An effect on every hero, just for owning certain heroes, skins or formations.
struct OwnedStatData {
    int Id = 0;          ///< the OwnedStatId of those
    int OwnedGroup = 0;  ///< effects of one group are shown together; 7 is for formations
    int StatGroupGrouping = 0;
};

}  // namespace Struct

class OwnedStatDB : public UnitData {
public:
    static constexpr Type kType = OwnedStat;

    void clear() override { effects_.clear(); }

    const Struct::OwnedStatData* find(int id) const { return effects_.find(id); }
    std::vector<Struct::OwnedStatData*> all() { return effects_.all(); }

private:
    void load(const TSqliteConnection& connection) override;

    Rows<Struct::OwnedStatData> effects_;
};

}  // namespace DB
