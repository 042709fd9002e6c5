#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace tools {

/// The game's languages, with their names in the sources. English, Chinese and Korean are columns in texts/, the others are folders in
/// translations/.
struct Language {
    std::string_view name;  ///< "kr"
    std::string_view code;  ///< the name in the game's files: "ko"
};
inline constexpr Language kLanguages[] = {
    {"en", "en"}, {"kr", "ko"}, {"jp", "jp"}, {"de", "de"}, {"fr", "fr"}, {"th", "th"}, {"vn", "vn"},
    {"id", "id"}, {"cn", "cs"}, {"ct", "ct"}, {"es", "es"}, {"pt", "pt"}, {"it", "it"}, {"ru", "ru"},
};

struct TextRow {
    std::filesystem::path file;  ///< path in its folder: "direct/shop.csv"
    int line = 0;
    std::string key;
    std::map<std::string, std::string, std::less<>> cells;  ///< by language, as written

    const std::string& english() const { return cells.find("en")->second; }
    bool isForAll() const;  ///< the same in every column, like "%d/%d", so it needs no translation
};

/// By table ("direct"), in the order of files and lines. Throws if a table has a key twice.
using TextTables = std::map<std::string, std::vector<TextRow>>;

TextTables readTexts(const std::filesystem::path& folder, std::string_view language = "en");  ///< each file must have that column

/// A translation, and the English text that it was made from, which is empty if the translation is new.
struct Translation {
    std::filesystem::path file;
    int line = 0;
    std::string text;
    std::string madeFrom;

    bool isBehind(const std::string& english) const { return !madeFrom.empty() && madeFrom != english; }
};
using Translations = std::map<std::pair<std::string, std::string>, Translation>;  ///< by table and key; without empty texts

Translations readTranslations(const std::filesystem::path& folder, std::string_view language);

/// What a translation should have kept from the English text: placeholders, colour marks, spaces at its ends or the lines of a list.
std::optional<std::string> faultOf(const std::string& english, const std::string& translation);

}  // namespace tools
