#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace tools {

/// A content table, combined from all files with rows for it.
struct Table {
    struct Row {
        std::string file;
        int line = 0;
        std::vector<std::string> cells;  ///< one for each column; empty if the row's file doesn't have that column
    };

    std::vector<std::string> columns;
    std::vector<Row> rows;
};

/// The tables by name, from the files `TABLE.csv`, `TABLE/*.csv` and `*.lua` of a folder. Throws errors with file and line.
std::map<std::string, Table> readTables(const std::filesystem::path& folder);

}  // namespace tools
