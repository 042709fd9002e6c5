// contentcheck CODE CONTENT ASSETS: lists what the code, the layouts and the tables name but the content lacks, and translations that
// don't match the English text. Fails if there is anything to list.
// contentcheck --unused CODE CONTENT LISTS: lists the files in content/files/ that replace no sample and that nothing names,
// and the tables' columns that nothing reads.
#include "tools/common/Main.h"
#include "tools/common/Output.h"
#include "tools/common/Texts.h"
#include "tools/contentcheck/Stock.h"
#include "tools/contentcheck/Tokens.h"

#include <algorithm>
#include <iostream>
#include <iterator>
#include <sstream>

namespace fs = std::filesystem;

namespace {

constexpr const char* kKindNames[] = {"layout", "picture", "skeleton", "folder", "file", "text", "table", "sound", "music", "font"};

/// The first word of each line.
std::set<std::string> readExceptions(const fs::path& file)
{
    std::set<std::string> names;
    std::istringstream lines(fs::exists(file) ? tools::readFile(file) : "");
    for (std::string line; std::getline(lines, line);) names.insert(line.substr(0, line.find(' ')));
    return names;
}

/// The cards of these items have a second text, whose key is that of the description plus "_01".
const std::set<std::string, std::less<>> kWithSecondText = {"tb_item_artifact", "tb_item_skin"};

/// By source file. Things named by several rows are listed once.
std::map<std::string, std::vector<Need>> needsOfTable(const std::string& name, const tools::Table& table)
{
    std::map<std::string, std::vector<Need>> needs;
    for (std::size_t column = 0; column < table.columns.size(); ++column) {
        std::set<std::string_view> seen;
        for (const tools::Table::Row& row : table.rows) {
            const std::string& cell = row.cells[column];
            if (cell.empty() || std::isdigit(static_cast<unsigned char>(cell[0])) || !seen.insert(cell).second) continue;
            if (const auto need = needOfCell(table.columns[column], cell, row.line)) needs[row.file].push_back(*need);
            if (table.columns[column] == "DetailsText" && kWithSecondText.contains(name))
                needs[row.file].push_back({Need::Kind::Text, cell + "_01", row.line});
        }
    }
    return needs;
}

/// Lists faulty and empty texts in all languages, and missing ones in those that translations/complete.txt names. Returns their number.
int checkLanguages(const fs::path& content)
{
    int faults = 0;
    const auto complain = [&](const fs::path& file, int line, const std::string& key, const std::string& fault) {
        ++faults;
        std::cout << file.string() << ':' << line << ": " << key << ": " << fault << std::endl;
    };
    const tools::TextTables texts = tools::readTexts(content / "texts");
    for (const auto& [table, rows] : texts)
        for (const tools::TextRow& row : rows)
            for (const auto& [language, text] : row.cells) {
                if (text.empty())
                    complain(content / "texts" / row.file, row.line, row.key, language + " is empty");
                else if (const auto fault = tools::faultOf(row.english(), text))
                    complain(content / "texts" / row.file, row.line, row.key, language + " has " + *fault);
            }

    const std::set<std::string> complete = readExceptions(content / "translations/complete.txt");
    for (const tools::Language& language : tools::kLanguages) {
        const fs::path folder = content / "translations" / language.name;
        if (!fs::exists(folder)) continue;
        const tools::Translations translations = tools::readTranslations(folder, language.name);
        int missing = 0, behind = 0;
        for (const auto& [table, rows] : texts) {
            for (const tools::TextRow& row : rows) {
                const auto found = translations.find({table, row.key});
                if (found == translations.end()) {
                    if (row.isForAll()) continue;
                    ++missing;
                    if (complete.contains(std::string(language.name)))
                        complain(content / "texts" / row.file, row.line, row.key, "missing from " + folder.string());
                } else if (found->second.isBehind(row.english())) {
                    ++behind;
                } else if (const auto fault = tools::faultOf(row.english(), found->second.text)) {
                    complain(folder / found->second.file, found->second.line, row.key, *fault);
                }
            }
        }
        if (missing + behind > 0)
            std::cout << language.name << ": " << missing << " texts are missing, " << behind << " are older than the English\n";
    }
    return faults;
}

/// Calls check(FILE, NEEDS) for each file of the code, the layouts and the tables.
template <class F>
void forAllNeeds(const fs::path& code, const fs::path& content, const std::map<std::string, tools::Table>& tables, F check)
{
    const fs::path engine = code.parent_path() / "engine";
    for (const auto& [folder, ending] : {std::pair{code, ".h"}, {code, ".cpp"}, {engine, ".h"}, {content / "layouts", ".layout"}})
        for (const fs::path& file : tools::filesBelow(folder, ending)) check(file, needsOfCode(tools::readFile(file)));
    for (const fs::path& file : tools::filesBelow(code.parent_path() / "server", ".cpp")) {  // the server only reads the tables
        auto needs = needsOfCode(tools::readFile(file));
        std::erase_if(needs, [](const Need& need) { return need.kind != Need::Kind::Table; });
        check(file, needs);
    }
    for (const auto& [name, table] : tables)
        for (const auto& [file, needs] : needsOfTable(name, table)) check(file, needs);
}

/// Lists columns that the code doesn't name. For "Hero2", "Hero" is enough.
void listUnread(const fs::path& code, const std::map<std::string, tools::Table>& tables)
{
    std::set<std::string> words;
    for (const fs::path& folder : {code, code.parent_path() / "server"})
        for (const fs::path& file : tools::filesBelow(folder))
            for (const Token& token : tokensOf(tools::readFile(file))) words.insert(token.value);
    for (const auto& [name, table] : tables)
        for (std::size_t i = 0; i < table.columns.size(); ++i) {
            const std::string& column = table.columns[i];
            if (words.contains(column) || words.contains(column.substr(0, column.find_first_of("0123456789")))) continue;
            const auto row = std::ranges::find_if(table.rows, [&](const tools::Table::Row& each) { return !each.cells[i].empty(); });
            if (row != table.rows.end())
                std::cout << row->file << ": nothing reads the column " << column << " of " << name << ". Is its name misspelt?\n";
        }
}

/// LISTS has the tools' lists. Each also names the files of content/files/ that replace those of the tool.
void listUnused(const fs::path& code, const fs::path& content, const fs::path& lists)
{
    std::set<std::string> replaced;
    for (const fs::path& list : tools::filesBelow(lists, ".list")) {
        if (list.stem() == "files") continue;
        for (const auto& [name, source] : tools::readList(list)) replaced.insert(name);
    }
    std::vector<Need> named;
    const auto tables = tools::readTables(content / "tables");
    listUnread(code, tables);
    forAllNeeds(code, content, tables, [&](const fs::path&, const std::vector<Need>& needs) {
        std::ranges::copy_if(needs, std::back_inserter(named), [](const Need& need) { return need.kind != Need::Kind::Folder; });
    });
    const std::set<fs::path> files = tools::filesBelow(content / "files");
    std::string lines;  // of lists and fonts, which also name files
    for (const fs::path& file : files) {
        if (file.extension() == ".plist" || file.extension() == ".fnt") lines += tools::readFile(file);
    }
    for (const fs::path& file : files) {
        const std::string name = file.lexically_relative(content / "files").generic_string();
        if (replaced.contains(name) || lines.find(file.filename()) != lines.npos) continue;
        const bool isForLanguage = name.starts_with("words_");
        const Stock stock({isForLanguage ? name.substr(name.find('/') + 1) : name});
        const bool isKnown = !isForLanguage || std::ranges::any_of(tools::kLanguages, [&](const tools::Language& language) {
            return name.starts_with("words_" + std::string(language.code) + '/');
        });
        if (!isKnown || std::ranges::none_of(named, [&](const Need& need) { return stock.has(need); }))
            std::cout << file.string() << " replaces no sample, and nothing names it. Is its name misspelt?\n";
    }
}

}  // namespace

int main(int count, char** arguments)
{
    if (count == 5 && arguments[1] == std::string("--unused"))
        return tools::run([&] { listUnused(arguments[2], arguments[3], arguments[4]); });
    return tools::run(count, "contentcheck CODE CONTENT ASSETS", [&] {
        const fs::path code = arguments[1];
        const fs::path content = arguments[2];
        const auto tables = tools::readTables(content / "tables");
        const Stock stock(content, arguments[3], tables);
        const std::set<std::string> exceptions = readExceptions(content / "not_content.txt");

        int named = 0;
        int missing = 0;
        const auto check = [&](const fs::path& file, const std::vector<Need>& needs) {
            for (const Need& need : needs) {
                ++named;
                if (exceptions.contains(need.name) || stock.has(need)) continue;
                ++missing;
                std::cout << file.string() << ':' << need.line << ": no " << kKindNames[int(need.kind)] << ' ' << need.name;
                std::cout << (need.textTable.empty() ? "" : " in " + need.textTable) << std::endl;
            }
        };
        forAllNeeds(code, content, tables, check);
        const int spoilt = checkLanguages(content);
        if (named == 0) throw std::runtime_error("nothing below " + code.string() + " names any content");
        if (missing > 0) throw std::runtime_error("the content lacks " + std::to_string(missing) + " of " + std::to_string(named));
        if (spoilt > 0) throw std::runtime_error(std::to_string(spoilt) + " texts are missing or don't fit the English ones");
        std::cout << "the content has all " << named << " that are named\n";
    });
}
