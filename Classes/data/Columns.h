#pragma once

#include "data/TSqliteConnection.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/storage/Database.h"
#include "foundation/FloatsInteger.h"

#include <span>
#include <variant>
#include <vector>

namespace DB {

/// One column of the database or member of a server's record, and the member of the row that takes it.
template <class Row>
struct Column {
    const char* name;
    std::variant<int Row::*, std::int64_t Row::*, bool Row::*, float Row::*, double Row::*, std::string Row::*, FloatsInteger Row::*>
        member;
};

template <class Row>
using Columns = std::span<const Column<std::type_identity_t<Row>>>;

namespace cell {

inline void read(const engine::Statement& from, int column, int& to) { to = from.getInt(column); }
inline void read(const engine::Statement& from, int column, std::int64_t& to) { to = from.getInt64(column); }
inline void read(const engine::Statement& from, int column, bool& to) { to = from.getInt(column) != 0; }
inline void read(const engine::Statement& from, int column, float& to) { to = float(from.getDouble(column)); }
inline void read(const engine::Statement& from, int column, double& to) { to = from.getDouble(column); }
inline void read(const engine::Statement& from, int column, std::string& to) { to = from.getText(column); }
inline void read(const engine::Statement& from, int column, FloatsInteger& to) { to = FloatsInteger(from.getText(column)); }

inline void read(const engine::json::Value& from, const char* name, int& to) { to = engine::json::getInt(from, name); }
inline void read(const engine::json::Value& from, const char* name, std::int64_t& to) { to = engine::json::getInt64(from, name); }
inline void read(const engine::json::Value& from, const char* name, bool& to) { to = engine::json::getBool(from, name); }
inline void read(const engine::json::Value& from, const char* name, float& to) { to = float(engine::json::getDouble(from, name)); }
inline void read(const engine::json::Value& from, const char* name, double& to) { to = engine::json::getDouble(from, name); }
inline void read(const engine::json::Value& from, const char* name, std::string& to) { to = engine::json::getText(from, name); }

inline void read(const engine::json::Value& from, const char* name, FloatsInteger& to)
{
    const std::string text = engine::json::getText(from, name);
    to = text.empty() ? FloatsInteger(engine::json::getInt64(from, name)) : FloatsInteger(text);
}

/// A row can't have a member larger than itself. Saying so avoids false compiler warnings for small rows.
template <class From, class Place, class Row, class Member>
void readMember(const From& from, Place place, Row& row, Member Row::* member)
{
    if constexpr (sizeof(Member) <= sizeof(Row)) read(from, place, row.*member);
}

}  // namespace cell

/// Passes each row of a statement to `take`. A missing column or a null cell reads as 0 or "". An empty table warns.
/// False if the statement can't be prepared, for example because the table doesn't exist.
template <class Row, class Take>
bool readRows(const TSqliteConnection& connection, std::string_view sql, Columns<Row> columns, Take take)
{
    engine::Statement statement(*connection.handle, sql);
    std::vector<int> places;
    for (const auto& column : columns) {
        places.push_back(statement.column(column.name));
        if (places.back() < 0 && statement.ok()) engine::log::once("%s gives no column %s", sql, column.name);
    }

    bool isEmpty = true;
    for (; statement.next(); isEmpty = false) {
        Row row;
        for (std::size_t i = 0; i < columns.size(); ++i) {
            std::visit([&](auto member) { cell::readMember(statement, places[i], row, member); }, columns[i].member);
        }
        take(std::move(row));
    }
    if (isEmpty && statement.ok()) engine::log::once("%s gives no rows", sql);
    return statement.ok();
}

/// Fills a row from a server's record. A member that is missing or has another type reads as 0 or "".
template <class Row>
void readRecord(const engine::json::Value& record, Columns<Row> columns, Row& row)
{
    for (const auto& column : columns) std::visit([&](auto member) { cell::readMember(record, column.name, row, member); }, column.member);
}

}  // namespace DB
