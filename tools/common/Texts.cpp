#include "tools/common/Texts.h"

#include "engine/core/Pattern.h"
#include "tools/common/Csv.h"
#include "tools/common/Output.h"

#include <algorithm>
#include <regex>
#include <set>
#include <stdexcept>

namespace fs = std::filesystem;

namespace tools {

namespace {

bool isLanguage(const std::string& column)
{
    return std::ranges::any_of(kLanguages, [&](const Language& language) { return language.name == column; });
}

/// The placeholders in any order. Texts that are shown unchanged have none.
std::multiset<engine::Placeholder> placeholdersOf(const std::string& text)
{
    std::multiset<engine::Placeholder> found;
    engine::PatternReader reader(text);
    while (const auto piece = reader.next())
        if (piece->placeholder) found.insert(*piece->placeholder);
    return found;
}

std::size_t count(const std::string& text, const std::string& part)
{
    std::size_t times = 0;
    for (std::size_t at = 0; (at = text.find(part, at)) != std::string::npos; at += part.size()) ++times;
    return times;
}

/// Whether there is a percent sign that is neither doubled nor the beginning of a placeholder.
bool hasSinglePercent(const std::string& text)
{
    engine::PatternReader reader(text);
    while (const auto piece = reader.next())
        if (piece->text == "%") return true;
    return false;
}

std::multiset<std::string> marksOf(const std::string& text)
{
    static const std::regex kMark(R"(\[#[0-9a-fA-F]{6}\]|\[/\])");
    return {std::sregex_token_iterator(text.begin(), text.end(), kMark), {}};
}

/// Labels and numbers, whose line breaks have a meaning. Sentences may have others in each language.
bool isList(const std::string& text)
{
    static const std::regex kSentence(R"([.!?…](?:\s|\\n|$))");
    return !std::regex_search(text, kSentence);
}

}  // namespace

bool TextRow::isForAll() const
{
    return cells.size() > 1 && std::ranges::all_of(cells, [&](const auto& cell) { return cell.second == english(); });
}

TextTables readTexts(const fs::path& folder, std::string_view language)
{
    TextTables tables;
    std::set<std::pair<std::string, std::string>> keys;
    for (const fs::path& path : filesBelow(folder, ".csv")) {
        const auto rows = readCsv(path);
        if (rows.empty()) continue;
        const auto& header = rows[0].cells;
        if (header[0] != "key" || std::ranges::find(header, language) == header.end())
            throw std::runtime_error(path.string() + ":1: the header must begin with key and have the column " + std::string(language));
        for (std::size_t column = 1; column < header.size(); ++column)
            if (!isLanguage(header[column])) throw std::runtime_error(path.string() + ":1: no language is called " + header[column]);

        const fs::path file = path.lexically_relative(folder);
        const std::string table = file.begin()->string();
        for (std::size_t i = 1; i < rows.size(); ++i) {
            const auto& cells = rows[i].cells;
            if (!keys.insert({table, cells[0]}).second)
                throw std::runtime_error(path.string() + ":" + std::to_string(rows[i].line) + ": the key " + cells[0] +
                                         " stands in this table twice");
            TextRow& row = tables[table].emplace_back(TextRow{file, rows[i].line, cells[0], {}});
            for (std::size_t column = 1; column < cells.size(); ++column) row.cells[header[column]] = cells[column];
        }
    }
    return tables;
}

Translations readTranslations(const fs::path& folder, std::string_view language)
{
    Translations translations;
    for (const auto& [table, rows] : readTexts(folder, language)) {
        for (const TextRow& row : rows) {
            const std::string& text = row.cells.find(language)->second;
            const auto english = row.cells.find("en");
            if (!text.empty())
                translations[{table, row.key}] = {row.file, row.line, text, english == row.cells.end() ? "" : english->second};
        }
    }
    return translations;
}

std::optional<std::string> faultOf(const std::string& english, const std::string& translation)
{
    const auto wanted = placeholdersOf(english);
    if (placeholdersOf(translation) != wanted) return "other placeholders than in \"" + english + "\"";
    const bool isPattern = !wanted.empty() || english.find("%%") != std::string::npos;
    if (isPattern && hasSinglePercent(translation)) return "a percent sign is written %% here";
    if (hasSinglePercent(english) && translation.find("%%") != std::string::npos) return "a percent sign is written % here";
    if (marksOf(translation) != marksOf(english)) return "other colour marks than in \"" + english + "\"";
    if (translation.starts_with("\\n") != english.starts_with("\\n") || translation.starts_with(' ') != english.starts_with(' ') ||
        translation.ends_with(' ') != english.ends_with(' '))
        return "begins or ends otherwise than \"" + english + "\"";
    if (isList(english) && count(translation, "\\n") != count(english, "\\n")) return "other lines than in \"" + english + "\"";
    return {};
}

}  // namespace tools
