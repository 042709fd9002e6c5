#pragma once

#include "data/Columns.h"

#include <map>

namespace DB {

/// The requirements for each level of many things: rows by the thing to be raised, and by its next level. Of equal rows, the first one
/// counts.
template <class Row, auto Owner, auto Level = &Row::BuildUp>
class Ladders {
public:
    void load(const TSqliteConnection& connection, std::string_view sql, Columns<Row> columns)
    {
        readRows<Row>(connection, sql, columns, [this](Row&& row) { ladders_[row.*Owner].try_emplace(row.*Level, std::move(row)); });
    }
    void clear() { ladders_.clear(); }

    const Row* find(int owner, int level) const
    {
        const auto ladder = ladders_.find(owner);
        if (ladder == ladders_.end()) return nullptr;
        const auto row = ladder->second.find(level);
        return row == ladder->second.end() ? nullptr : &row->second;
    }
    int topOf(int owner) const  ///< 0 if there are no rows
    {
        const auto ladder = ladders_.find(owner);
        return ladder == ladders_.end() ? 0 : ladder->second.rbegin()->first;
    }

private:
    std::map<int, std::map<int, Row>> ladders_;
};

}  // namespace DB
