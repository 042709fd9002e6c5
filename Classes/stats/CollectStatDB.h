#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"

namespace DB {

namespace Struct {

/// How one kind of income bonus is shown.
struct CollectTypeData {
    int Id = 0;
    std::string Icon;
    std::string Name;
    std::string DetailsText;
};

/// The income bonus of an artifact or a party passive at one grade.
struct CollectStatData {
    int Id = 0;
    int ItemId = 0;
    int Grade = 0;
    int CollectType = 0;
    int BasicRate = 0;
    int BuildUpRate = 0;
};

}  // namespace Struct

class CollectStatDB : public UnitData {
public:
    static constexpr Type kType = CollectStat;

    void clear() override;  ///< also clears the player's bonuses, which point at the rows

    const Struct::CollectTypeData* findType(int collectType) const { return types_.find(collectType); }
    std::vector<Struct::CollectTypeData*> getTypes() { return types_.all(); }
    std::vector<Struct::CollectStatData*> getStats(int itemId, int grade);

private:
    void load(const TSqliteConnection& connection) override;

    Rows<Struct::CollectTypeData> types_;
    Rows<Struct::CollectStatData> stats_;
};

}  // namespace DB
