#pragma once

#include "data/Rows.h"

namespace DB {

/// Reads a record from the server into the row with its key, which keeps its address, or into a new one.
template <class Row, auto KeyOf>
Row* syncRow(Rows<Row, KeyOf>& rows, const engine::json::Value& record, Columns<Row> columns)
{
    Row fresh;
    readRecord<Row>(record, columns, fresh);
    Row* held = rows.find(std::invoke(KeyOf, fresh));
    if (!held) return rows.add(std::move(fresh));
    readRecord<Row>(record, columns, *held);
    return held;
}

/// The same for a list; if a key appears twice, the first record counts. Returns the rows that the list names.
template <class Row, auto KeyOf>
std::vector<Row*> syncRows(Rows<Row, KeyOf>& rows, const engine::json::Value& list, Columns<Row> columns)
{
    std::vector<Row*> named;
    for (const auto& record : engine::json::items(list)) {
        Row fresh;
        readRecord<Row>(record, columns, fresh);
        if (std::ranges::count(named, rows.find(std::invoke(KeyOf, fresh))) == 0) named.push_back(syncRow(rows, record, columns));
    }
    return named;
}

}  // namespace DB
