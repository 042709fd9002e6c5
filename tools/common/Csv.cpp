#include "tools/common/Csv.h"

#include "tools/common/Output.h"

#include <stdexcept>

namespace tools {

std::vector<CsvRow> readCsv(const std::filesystem::path& path)
{
    std::string text = readFile(path);
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);

    std::vector<CsvRow> rows;
    CsvRow row{1, {""}};
    int line = 1;
    bool quoted = false;
    const auto endRow = [&] {
        const bool blank = row.cells.size() == 1 && row.cells[0].empty();
        if (!blank) rows.push_back(std::move(row));
        row = {line, {""}};
    };
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (c == '\n') ++line;
        if (quoted) {
            if (c != '"')
                row.cells.back() += c;
            else if (i + 1 < text.size() && text[i + 1] == '"')
                row.cells.back() += text[++i];
            else
                quoted = false;
        } else if (c == '"') {
            quoted = true;
        } else if (c == ',') {
            row.cells.emplace_back();
        } else if (c == '\n') {
            endRow();
        } else if (c != '\r') {
            row.cells.back() += c;
        }
    }
    if (quoted) throw std::runtime_error(path.string() + ":" + std::to_string(row.line) + ": a quotation mark is never closed");
    endRow();

    for (const CsvRow& checked : rows) {
        if (checked.cells.size() == rows[0].cells.size()) continue;
        throw std::runtime_error(path.string() + ":" + std::to_string(checked.line) + ": " + std::to_string(checked.cells.size()) +
                                 " cells, but the header has " + std::to_string(rows[0].cells.size()));
    }
    return rows;
}

std::string csvLine(const std::vector<std::string>& cells)
{
    std::string line;
    for (const std::string& cell : cells) {
        if (&cell != &cells.front()) line += ',';
        const bool quoted = cell.find_first_of(",\"\n") != std::string::npos;
        if (quoted) line += '"';
        for (const char c : cell) line.append(c == '"' ? 2 : 1, c);
        if (quoted) line += '"';
    }
    return line + '\n';
}

}  // namespace tools
