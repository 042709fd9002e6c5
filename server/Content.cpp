/*
 * Keeps the content tables as rows of Json in one shared map, filled from the built database or
 * from a folder of sources. Built tables are read when first asked for, whereas useContent loads a
 * folder at once. It also empties the map, so references to rows taken before that call no longer
 * hold.
 */
#include "server/Content.h"

#include "engine/storage/Sqlite.h"
#include "tools/common/Tables.h"

#include <algorithm>
#include <charconv>
#include <functional>
#include <unordered_map>

namespace server {
namespace {

namespace sqlite = engine::sqlite;

struct Table {
    using Index = std::unordered_map<std::int64_t, const Json*>;

    // The indexes point into these rows, so the rows must stay as they are once an index exists.
    std::vector<Json> rows;
    std::map<std::string, Index, std::less<>> indexes;  ///< by column; created when first needed
};

std::map<std::string, Table> tables;
bool usesBuiltTables = true;

// A cell counts as a number only if from_chars uses up all of it: "12" becomes 12, but "1.5" stops
// at the point and stays a text, as do an empty cell and a number beyond 64 bits.
Json cellValue(std::string_view cell)
{
    std::int64_t number = 0;
    const auto [end, fault] = std::from_chars(cell.data(), cell.data() + cell.size(), number);
    return fault == std::errc() && end == cell.data() + cell.size() ? Json(number) : Json(std::string(cell));
}

/// Opened only once, because that reads the definitions of all tables. Null if it can't be opened.
sqlite3* builtDatabase()
{
    // This runs once, so a failed opening is remembered as null and not tried again.
    static const sqlite::Connection database = [] {
        sqlite::Connection opened = sqlite::open(CONTENT_DATABASE, SQLITE_OPEN_READONLY);
        const bool isOpen = opened && sqlite::setKey(opened.get(), CONTENT_KEY) == SQLITE_OK;
        if (isOpen) sqlite::run(opened.get(), "PRAGMA cache_size = 16");  // no page is read twice
        return isOpen ? std::move(opened) : nullptr;
    }();
    return database.get();
}

std::vector<Json> readBuilt(const std::string& table)
{
    std::vector<Json> rows;
    if (!builtDatabase()) return rows;
    const sqlite::Prepared query = sqlite::prepare(builtDatabase(), "SELECT * FROM " + table);
    while (query && sqlite3_step(query.get()) == SQLITE_ROW) {
        Json& row = rows.emplace_back(Json::object());
        for (int i = 0; i < sqlite3_column_count(query.get()); ++i)
            row[sqlite3_column_name(query.get(), i)] = cellValue(sqlite::text(query.get(), i));
    }
    return rows;
}

Table& tableNamed(const std::string& name)
{
    // An unknown name gets an empty entry too, so it is looked up in the database only once.
    const auto [found, isNew] = tables.try_emplace(name);
    if (isNew && usesBuiltTables) found->second.rows = readBuilt(name);
    return found->second;
}

}  // namespace

void useContent(std::string folder)
{
    tables.clear();
    usesBuiltTables = folder.empty();
    if (usesBuiltTables) return;
    for (const auto& [name, source] : tools::readTables(folder)) {
        for (const tools::Table::Row& written : source.rows) {
            Json& row = tables[name].rows.emplace_back(Json::object());
            for (std::size_t i = 0; i < source.columns.size(); ++i) row[source.columns[i]] = cellValue(written.cells[i]);
        }
    }
}

const std::vector<Json>& contentRows(const std::string& table) { return tableNamed(table).rows; }

const Json& contentRow(const std::string& name, std::string_view column, std::int64_t value)
{
    static const Json nothing;
    Table& table = tableNamed(name);
    auto index = table.indexes.find(column);
    if (index == table.indexes.end()) {
        index = table.indexes.emplace(column, Table::Index()).first;
        // If a value occurs twice, emplace keeps the first row. Cells without a number go under
        // -1.
        for (const Json& row : table.rows) index->second.emplace(row.get(column).number(-1), &row);
    }
    const auto found = index->second.find(value);
    return found != index->second.end() ? *found->second : nothing;
}

std::int64_t knownLevel(const std::string& table, std::string_view column, std::int64_t reached)
{
    // If the highest level is 80, 95 becomes 80 and 12 stays 12. An empty table leaves 0 here, and
    // then nothing is capped.
    std::int64_t last = 0;
    for (const Json& row : contentRows(table)) last = std::max(last, row.numberAt(column));
    return last == 0 ? reached : std::min(reached, last);
}

}  // namespace server
