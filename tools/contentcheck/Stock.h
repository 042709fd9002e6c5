#pragma once

#include "tools/common/Tables.h"
#include "tools/contentcheck/Needs.h"

#include <filesystem>
#include <map>
#include <set>
#include <string>

/// Everything in the content.
class Stock {
public:
    explicit Stock(std::set<std::string> files) : files_(std::move(files)) {}
    Stock(const std::filesystem::path& sources, const std::filesystem::path& assets, const std::map<std::string, tools::Table>& tables);

    bool has(const Need& need) const;  ///< for a pattern, one match is enough

private:
    using Names = std::set<std::string>;

    Names files_;
    std::map<std::string, Names> texts_;  ///< by string table; "" has the keys of all tables
    Names tables_;
    Names sounds_;
    Names music_;
};
