#include "server/Content.h"

#include <fstream>
#include <sstream>

namespace server {
namespace {

std::string folder = CONTENT_TABLES;
std::map<std::string, std::vector<Json>> tables;

/// One line of comma-separated values; a quoted one may hold commas, line breaks and doubled quotes.
std::vector<std::string> cells(const std::string& line)
{
    std::vector<std::string> result(1);
    bool quoted = false;
    for (std::size_t i = 0; i < line.size(); ++i) {
        const char c = line[i];
        if (quoted && c == '"' && i + 1 < line.size() && line[i + 1] == '"')
            result.back() += line[i++];
        else if (c == '"')
            quoted = !quoted;
        else if (c == ',' && !quoted)
            result.emplace_back();
        else if (c != '\r')
            result.back() += c;
    }
    return result;
}

Json cellValue(const std::string& cell)
{
    const bool isNumber =
        !cell.empty() && cell.size() < 19 && cell.find_first_not_of("0123456789", cell[0] == '-') == std::string::npos && cell != "-";
    return isNumber ? Json(std::stoll(cell)) : Json(cell);
}

std::vector<Json> read(const std::string& table)
{
    std::vector<Json> rows;
    std::ifstream file(folder + "/" + table + ".csv");
    std::string line;
    if (!std::getline(file, line)) return rows;
    const auto columns = cells(line);
    while (std::getline(file, line)) {
        for (std::string rest; std::ranges::count(line, '"') % 2 != 0 && std::getline(file, rest);) line += "\n" + rest;
        const auto values = cells(line);
        if (values.size() < columns.size()) continue;
        Json row = Json::object();
        for (std::size_t i = 0; i < columns.size(); ++i) row[columns[i]] = cellValue(values[i]);
        rows.push_back(std::move(row));
    }
    return rows;
}

}  // namespace

void useContent(std::string newFolder)
{
    folder = std::move(newFolder);
    tables.clear();
}

const std::vector<Json>& contentRows(const std::string& table)
{
    const auto known = tables.find(table);
    return known != tables.end() ? known->second : tables.emplace(table, read(table)).first->second;
}

const Json& contentRow(const std::string& table, std::string_view column, std::int64_t value)
{
    static const Json nothing;
    for (const Json& row : contentRows(table)) {
        if (row.get(column).number(-1) == value) return row;
    }
    return nothing;
}

}  // namespace server
