#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace tools {

/// A content table, put together from all the files that give it rows.
struct Table {
    struct Row {
        std::string file;
        int line = 0;
        std::vector<std::string> cells;  ///< one for each column; empty where the row's file doesn't name it
    };

    std::vector<std::string> columns;
    std::vector<Row> rows;
};

/// By name: from `TABLE.csv`, `TABLE/*.csv` and the scripts `*.lua` of a folder. Throws with file and line for what it can't read.
std::map<std::string, Table> readTables(const std::filesystem::path& folder);

}  // namespace tools
