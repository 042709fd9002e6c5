// textc SOURCES TARGET LIST TRANSLATIONS: turns texts/TABLE/*.csv and their translations into one string table for each language.
#include "tools/common/Main.h"
#include "tools/common/Output.h"
#include "tools/common/Texts.h"
#include "tools/textc/ThaiWords.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

// Every language gets each of these tables, even if it has no texts yet.
constexpr const char* kTables[] = {"direct", "db", "descript", "server_code", "system", "terms", "talkbox", "lock", "noncdn"};

std::string withLineBreaks(std::string text)
{
    // Replaces a backslash followed by n with a real line break. In a\nb the pair is found at 1,
    // and the search goes on at 2, behind the new break.
    for (std::size_t at = 0; (at = text.find("\\n", at)) != std::string::npos; ++at) text.replace(at, 2, "\n");
    return text;
}

/// The English text if the language has none.
const std::string& textOf(const tools::TextRow& row, const std::string& table, std::string_view language,
                          const tools::Translations& translations)
{
    // A filled cell in the row itself wins over the translation files. An empty cell counts as no
    // text. The result can refer into the row or the translations, so both must outlive it.
    const auto own = row.cells.find(language);
    if (own != row.cells.end() && !own->second.empty()) return own->second;
    // A translation is used even if the English has changed since; the translate tool reports
    // those.
    const auto translation = translations.find({table, row.key});
    return translation != translations.end() ? translation->second.text : row.english();
}

}  // namespace

int main(int count, char** arguments)
{
    return tools::run(count, "textc SOURCES TARGET LIST TRANSLATIONS", [&] {
        const fs::path sources = arguments[1];
        tools::TextTables tables = tools::readTexts(sources);
        // Looking a name up adds an empty table if there is none, and the loop below then writes
        // an empty JSON object for it.
        for (const char* name : kTables) tables[name];
        // The names added above all pass, so a name that fails here came from the folders. This
        // happens before any table is written.
        for (const auto& [name, rows] : tables)
            if (std::ranges::find(kTables, name) == std::end(kTables))
                throw std::runtime_error((sources / rows.front().file).string() + ":1: the game has no table named like this folder");

        tools::Output output(arguments[2], arguments[3]);
        for (const tools::Language& language : tools::kLanguages) {
            const auto translations = tools::readTranslations(fs::path(arguments[4]) / language.name, language.name);
            for (const auto& [name, rows] : tables) {
                rapidjson::StringBuffer buffer;
                rapidjson::Writer writer(buffer);
                writer.StartObject();
                for (const tools::TextRow& row : rows) {
                    std::string text = withLineBreaks(textOf(row, name, language.name, translations));
                    // The marks come after the line breaks are in place, so the word breaker sees
                    // the text as it is written out.
                    if (language.name == "th" && name != "lock") text = markThaiWords(text);
                    writer.Key(row.key.c_str());
                    writer.String(text.c_str());
                }
                // The object must be closed before the buffer is read, or the JSON would be
                // incomplete.
                writer.EndObject();
                // The texts of the first screens have their own folder.
                const std::string code(language.code);
                // For a language with code xx, the table db goes to json/xx/xx_db.json and noncdn
                // to default_json/xx_noncdn.json.
                const std::string folder = name == "noncdn" ? "default_json/" : "json/" + code + "/";
                output.write(folder + code + "_" + name + ".json", buffer.GetString());
            }
        }
        // Comes after the files of all languages, so an exception on the way skips it.
        output.finish();
    });
}
