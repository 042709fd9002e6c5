#include "tools/contentcheck/Stock.h"

#include "tools/common/Csv.h"
#include "tools/common/Output.h"

#include <fnmatch.h>

#include <algorithm>
#include <regex>

namespace fs = std::filesystem;

namespace {

/// The first cells of all rows below the header.
std::set<std::string> firstCells(const fs::path& file)
{
    std::set<std::string> cells;
    const auto rows = tools::readCsv(file);
    for (std::size_t row = 1; row < rows.size(); ++row) cells.insert(rows[row].cells.at(0));
    return cells;
}

bool anyMatches(const std::set<std::string>& names, const std::string& pattern)
{
    static const std::regex kNumber(R"(%\d*l*[diu])");
    static const std::regex kAnything("%s");
    if (names.contains(pattern)) return true;
    if (pattern.find_first_of("%*") == pattern.npos) return false;
    const std::string wildcards = std::regex_replace(std::regex_replace(pattern, kNumber, "[0-9]*"), kAnything, "*");
    return std::ranges::any_of(names, [&](const std::string& name) { return fnmatch(wildcards.c_str(), name.c_str(), 0) == 0; });
}

}  // namespace

Stock::Stock(const fs::path& sources, const fs::path& assets, const std::map<std::string, tools::Table>& tables)
{
    for (const fs::path& file : tools::filesBelow(assets)) files_.insert(file.lexically_relative(assets).generic_string());
    for (const fs::path& file : tools::filesBelow(sources / "texts", ".csv")) {
        const Names keys = firstCells(file);
        for (const std::string& table : {file.lexically_relative(sources / "texts").begin()->string(), std::string()})
            texts_[table].insert(keys.begin(), keys.end());
    }
    for (const auto& [name, table] : tables) {
        tables_.insert(name);
        if (name != "tb_type_sound") continue;
        for (const tools::Table::Row& row : table.rows) sounds_.insert(row.cells.at(0));
    }
    if (files_.contains("sound/sound.plist")) {
        const std::string list = tools::readFile(assets / "sound/sound.plist");
        const std::regex key("<key>([^<]+)</key>");
        for (std::sregex_iterator found(list.begin(), list.end(), key), end; found != end; ++found) music_.insert(found->str(1));
    }
}

bool Stock::has(const Need& need) const
{
    using enum Need::Kind;
    const std::string& name = need.name;
    if (need.kind == Text) return texts_.contains(need.textTable) && anyMatches(texts_.at(need.textTable), name);
    if (need.kind == Table) return anyMatches(tables_, name);
    if (need.kind == Sound) return sounds_.contains(name);
    if (need.kind == Music) return anyMatches(music_, name);

    // The code builds some paths: those that don't start at the root may be the end of one, and those without an extension the beginning.
    std::string pattern = name;
    if (need.kind == Folder || (need.kind == Skeleton && !name.ends_with(".skel"))) pattern += '*';
    if (anyMatches(files_, pattern)) return true;
    const bool beginsWithinName = name.starts_with('_') || name.starts_with('/');
    return !name.starts_with("res/") && anyMatches(files_, (beginsWithinName ? "*" : "*/") + pattern);
}
