#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "stats/Stat.h"

#include <algorithm>
#include <map>

namespace DB {

namespace Struct {

/// How a stat type is shown. Grade badges have such rows too.
struct StatTypeData {
    int Id = 0;
    std::string Code;
    std::string StatName;  ///< with "_01" appended, the pattern for a value
    std::string Icon;
    std::string DetailsText;
    std::string SubText;  ///< the pattern of an effect line
};

/// One stat of a grouping. A hero's own stats use the values, bonuses the rates.
struct StatData {
    int Id = 0;
    int GroupingId = 0;
    int StatId = 0;
    int StatType = 0;
    int DispType = 0;
    int Sort = 0;
    FloatsInteger BasicValue;
    FloatsInteger BuildUpValue;
    FloatsInteger BasicRate;
    FloatsInteger BuildUpRate;
    const StatTypeData* TypeData = nullptr;  ///< null for a type that the table lacks

    bool isEffectLine() const { return DispType == 2; }
    FloatsInteger getRate(int level) const { return BasicRate + BuildUpRate * level; }
    FloatsInteger getSkillRate(int level) const { return getRate(std::max(level, 1) - 1); }  ///< in a skill's buff
};

/// A hero's factors by grade.
struct HeroStatFactorData {
    int Grade = 0;
    int StatRate = STAT::kFullRate;     ///< attack and health
    int SupportRate = STAT::kFullRate;  ///< the hero's bonus as a supporter
    int CombatRate = STAT::kFullRate;   ///< battle power
};

}  // namespace Struct

/// The stats, which everything else refers to by a grouping, and how each type is shown.
class StatDB : public UnitData {
public:
    static constexpr Type kType = Stat;

    StatDB();
    void clear() override;  ///< also clears the containers, which point at the rows

    const std::vector<const Struct::StatData*>& getStatList(int grouping) const;  ///< by stat type, then in the table's order
    const Struct::StatTypeData* findType(int statType) const { return types_.find(statType); }
    Struct::HeroStatFactorData getFactors(int grade) const;  ///< a grade without a row uses the next lower one

private:
    void load(const TSqliteConnection& connection) override;

    Rows<Struct::StatTypeData> types_;
    Rows<Struct::StatData> stats_;
    std::unordered_map<int, std::vector<const Struct::StatData*>> groupings_;
    std::map<int, Struct::HeroStatFactorData, std::greater<>> factors_;
};

}  // namespace DB
