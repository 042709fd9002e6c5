#pragma once

#include "stats/StatDB.h"

/// One stat of a container.
class StatClass {
public:
    StatClass(const DB::Struct::StatData* row, STAT::Category category) : row_(row), category_(category) {}

    int getStatType() const { return row_->StatType; }  ///< including the hundreds
    const DB::Struct::StatData* getStatData() const { return row_; }

    /// With `next`, a hero's own stat at the next grade, or any other stat at the next level.
    FloatsInteger getStatValue(bool next = false) const;

    void buildup(int level, int grade = 0);
    void setStatValue(FloatsInteger value) { value_ = value; }  ///< for a total, which has no level of its own

private:
    FloatsInteger valueAt(int level, int grade) const;

    const DB::Struct::StatData* row_;
    STAT::Category category_;
    int level_ = 0;
    int grade_ = 0;
    FloatsInteger value_;
};
