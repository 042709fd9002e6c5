// translate CONTENT LANGUAGE: updates translations/LANGUAGE/, so that it has the same files as the English texts, with the same rows in the
// same order. Lists translations that are missing, outdated or don't match the English. Fails if any doesn't match.
#include "tools/common/Main.h"
#include "tools/common/Csv.h"
#include "tools/common/Output.h"
#include "tools/common/Texts.h"

#include <algorithm>
#include <iostream>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

// The new content of one CSV file, collected in memory. The heading counts as a line, so 0 lines
// means a new sheet and 1 means a sheet without rows.
struct Sheet {
    std::string text;
    int lines = 0;
    int missing = 0;

    void add(const std::vector<std::string>& cells)
    {
        text += tools::csvLine(cells);
        ++lines;
    }
};

}  // namespace

int main(int count, char** arguments)
{
    return tools::run(count, "translate CONTENT LANGUAGE", [&] {
        const fs::path content = arguments[1];
        const std::string language = arguments[2];
        // These three are refused with the same message as an unknown language.
        const bool hasColumn = language == "en" || language == "cn" || language == "kr";
        if (hasColumn || std::ranges::none_of(tools::kLanguages, [&](const auto& known) { return known.name == language; }))
            throw std::runtime_error("no translation is called " + language);

        const fs::path folder = content / "translations" / language;
        // Not const, because the loop below takes out each translation it uses.
        tools::Translations translations = tools::readTranslations(folder, language);
        std::map<fs::path, Sheet> sheets;
        int faults = 0, missing = 0, behind = 0;
        for (const auto& [table, rows] : tools::readTexts(content / "texts")) {
            for (const tools::TextRow& row : rows) {
                Sheet& sheet = sheets[row.file];
                // The heading is added even if the row is then skipped, so a sheet can end up with
                // nothing else.
                if (sheet.lines == 0) sheet.add({"key", "en", language});
                // Taking the entry out leaves only translations without an English text, which are
                // listed after the loop. Their rows reach no sheet and so vanish from the files.
                const auto found = translations.extract({table, row.key});
                if (!found) {
                    // Such a row needs no translation, so it is neither written nor counted as
                    // missing. If it has one, the translation is kept and checked like the others.
                    if (row.isForAll()) continue;
                    sheet.add({row.key, row.english(), ""});
                    ++sheet.missing;
                    continue;
                }
                const auto& [file, line, text, madeFrom] = found.mapped();
                const bool isBehind = found.mapped().isBehind(row.english());
                // An outdated row keeps the English it was made from. With the new English in that
                // cell, the next run could not tell that the translation is older.
                sheet.add({row.key, isBehind ? madeFrom : row.english(), text});
                const std::string place = (folder / row.file).string() + ":" + std::to_string(sheet.lines) + ": " + row.key + ": ";
                if (isBehind) {
                    ++behind;
                    // Only up-to-date translations are checked against the English, since an
                    // outdated one was made from another text.
                    std::cout << place << "the English is now \"" << row.english() << "\"; translate it again and empty the cell en\n";
                } else if (const auto fault = tools::faultOf(row.english(), text)) {
                    ++faults;
                    std::cout << place << *fault << '\n';
                }
            }
        }
        for (const auto& [key, translation] : translations)
            std::cout << "left out, because there is no such English text: " << key.first << ' ' << key.second << ": " << translation.text
                      << '\n';

        // Files are removed and written only from here on, after all texts and translations have
        // been read. A file that can't be read therefore leaves the folder as it was.
        for (const fs::path& file : tools::filesBelow(folder, ".csv"))
            if (!sheets.contains(file.lexically_relative(folder))) fs::remove(file);
        for (const auto& [file, sheet] : sheets) {
            // Only the heading is there, so the file would hold no translations. Missing texts
            // have rows of their own, so none go uncounted here.
            if (sheet.lines < 2) {
                fs::remove(folder / file);
                continue;
            }
            fs::create_directories((folder / file).parent_path());
            tools::writeFile(folder / file, sheet.text);
            if (sheet.missing > 0) std::cout << (folder / file).string() << ": " << sheet.missing << " missing\n";
            missing += sheet.missing;
        }
        std::cout << language << ": " << missing << " texts are missing, " << behind << " are older than the English, " << faults
                  << " don't fit it\n";
        // Fails only after all files and messages are written, so the line numbers above match the
        // files on disk. Missing or outdated texts alone don't make the run fail.
        if (faults > 0) throw std::runtime_error("fix the translations that don't fit");
    });
}
