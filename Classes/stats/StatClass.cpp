/*
 * Computes one stat from its table row: a hero's own stat from level and grade, any other from the
 * level alone. buildup stores the result, while a preview of the next step is computed without
 * changing anything.
 */
#include "stats/StatClass.h"

#include "data/DataHelper.h"

using STAT::Category;

FloatsInteger StatClass::getStatValue(bool next) const
{
    if (!next || category_ == Category::OwnedTotal) return value_;
    return category_ == Category::Basic ? valueAt(level_, grade_ + 1) : valueAt(level_ + 1, grade_);
}

void StatClass::buildup(int level, int grade)
{
    level_ = level;
    grade_ = grade;
    value_ = valueAt(level, grade);
}

FloatsInteger StatClass::valueAt(int level, int grade) const
{
    if (category_ == Category::PartyPassive && level <= 0) return {};
    if (category_ != Category::Basic) return row_->getRate(level);

    // Level 1 is the basic value, and lower levels count as 1. With 100 and 10 per level, level 5
    // gives 140; a grade factor of 15000 makes that 210, but only for attack and health.
    const FloatsInteger value = row_->BasicValue + row_->BuildUpValue * (std::max(level, 1) - 1);
    if (!STAT::isAmount(row_->StatType)) return value;
    return value * DB::table<DB::StatDB>().getFactors(grade).StatRate / STAT::kFullRate;
}
