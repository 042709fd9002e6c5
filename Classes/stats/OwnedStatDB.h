#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"

namespace DB {

namespace Struct {

/// An effect that heroes, skins or formations give every hero, just for being owned.
struct OwnedStatData {
    int Id = 0;          ///< their OwnedStatId
    int OwnedGroup = 0;  ///< effects that are shown together; 7 is those of formations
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
