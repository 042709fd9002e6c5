#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace tools {

struct CsvRow {
    int line = 0;
    std::vector<std::string> cells;
};

/// The rows of a file of comma-separated values, beginning with the header. Cells may be quoted, and then contain commas,
/// line breaks and doubled quotation marks. Throws an error with file and line if a row isn't as long as the header.
std::vector<CsvRow> readCsv(const std::filesystem::path& path);

std::string csvLine(const std::vector<std::string>& cells);  ///< with quotation marks where necessary, and a line break

}  // namespace tools
