#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace tools {

struct CsvRow {
    int line = 0;
    std::vector<std::string> cells;
};

/// The rows of a file of comma-separated values, the header first. Cells may be quoted, and then hold commas,
/// line breaks and doubled quotation marks. Throws with file and line when a row is not as long as the header.
std::vector<CsvRow> readCsv(const std::filesystem::path& path);

std::string csvLine(const std::vector<std::string>& cells);  ///< quoted where need be, with its line break

}  // namespace tools
