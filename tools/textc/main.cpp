// textc SOURCES TARGET LIST: turns texts/TABLE/*.csv into one string table for each language.
#include "tools/common/Main.h"
#include "tools/common/Csv.h"
#include "tools/common/Output.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <map>
#include <set>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

// The game's languages, each with the column that holds its texts. Without that column it shows English.
constexpr std::pair<const char*, const char*> kLanguages[] = {
    {"en", "en"}, {"ko", "kr"}, {"jp", "jp"}, {"de", "de"}, {"fr", "fr"}, {"th", "th"}, {"vn", "vn"},
    {"id", "id"}, {"cs", "cn"}, {"ct", "ct"}, {"es", "es"}, {"pt", "pt"}, {"it", "it"}, {"ru", "ru"},
};

// Every language gets each of these tables, also one that has no texts yet.
constexpr const char* kTables[] = {"direct", "db", "descript", "server_code", "system", "terms", "talkbox", "lock", "noncdn"};

using Texts = std::map<std::string, std::string>;  // by column

struct Table {
    std::vector<std::pair<std::string, Texts>> rows;
    std::set<std::string> keys;
};

std::string withLineBreaks(std::string text)
{
    for (std::size_t at = 0; (at = text.find("\\n", at)) != std::string::npos; ++at) text.replace(at, 2, "\n");
    return text;
}

void addFile(Table& table, const fs::path& file)
{
    const auto rows = tools::readCsv(file);
    if (rows.empty()) return;
    const auto& header = rows[0].cells;
    if (header.size() < 2 || header[0] != "key" || header[1] != "en")
        throw std::runtime_error(file.string() + ":1: the header begins with key,en");
    for (const std::string& column : header) {
        const bool known =
            column == "key" || std::ranges::any_of(kLanguages, [&](const auto& language) { return column == language.second; });
        if (!known) throw std::runtime_error(file.string() + ":1: no language has the column " + column);
    }
    for (std::size_t i = 1; i < rows.size(); ++i) {
        const auto& cells = rows[i].cells;
        if (!table.keys.insert(cells[0]).second)
            throw std::runtime_error(file.string() + ":" + std::to_string(rows[i].line) + ": the key " + cells[0] +
                                     " stands in this table twice");
        Texts texts;
        for (std::size_t column = 1; column < cells.size(); ++column) texts[header[column]] = withLineBreaks(cells[column]);
        table.rows.emplace_back(cells[0], std::move(texts));
    }
}

std::string json(const Table& table, const std::string& column)
{
    rapidjson::StringBuffer buffer;
    rapidjson::Writer writer(buffer);
    writer.StartObject();
    for (const auto& [key, texts] : table.rows) {
        const auto own = texts.find(column);
        writer.Key(key.c_str());
        writer.String((own != texts.end() && !own->second.empty() ? own->second : texts.at("en")).c_str());
    }
    writer.EndObject();
    return buffer.GetString();
}

}  // namespace

int main(int, char** arguments)
{
    return tools::run([&] {
        std::map<std::string, Table> tables;
        for (const char* name : kTables) tables[name];
        for (const fs::path& file : tools::filesBelow(arguments[1], ".csv")) {
            const auto table = tables.find(file.lexically_relative(arguments[1]).begin()->string());
            if (table == tables.end()) throw std::runtime_error(file.string() + ":1: the game has no table named like this folder");
            addFile(table->second, file);
        }

        tools::Output output(arguments[2], arguments[3]);
        for (const auto& [name, table] : tables) {
            for (const auto& [code, column] : kLanguages) {
                // The texts of the first screens ship beside the others.
                const std::string folder = name == "noncdn" ? "default_json/" : std::string("json/") + code + "/";
                output.write(folder + code + "_" + name + ".json", json(table, column));
            }
        }
        output.finish();
    });
}
