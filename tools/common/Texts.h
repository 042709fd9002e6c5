#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace tools {

/// The game's languages by the names that their sources have: English, Chinese and Korean are columns of texts/, the others folders of
/// translations/.
struct Language {
    std::string_view name;  ///< "kr"
    std::string_view code;  ///< in the game's files: "ko"
};
inline constexpr Language kLanguages[] = {
    {"en", "en"}, {"kr", "ko"}, {"jp", "jp"}, {"de", "de"}, {"fr", "fr"}, {"th", "th"}, {"vn", "vn"},
    {"id", "id"}, {"cn", "cs"}, {"ct", "ct"}, {"es", "es"}, {"pt", "pt"}, {"it", "it"}, {"ru", "ru"},
};

struct TextRow {
    std::filesystem::path file;  ///< below its folder: "direct/shop.csv"
    int line = 0;
    std::string key;
    std::map<std::string, std::string, std::less<>> cells;  ///< by language, as written

    const std::string& english() const { return cells.find("en")->second; }
    bool isForAll() const;  ///< alike in every column, as "%d/%d" is: nobody has to translate it
};

/// By table ("direct"), in the order of files and lines. Throws where a key stands in a table twice.
using TextTables = std::map<std::string, std::vector<TextRow>>;

TextTables readTexts(const std::filesystem::path& folder, std::string_view language = "en");  ///< each file has that column

/// A translation, and the English text that it was made from; that is empty when it was made just now.
struct Translation {
    std::filesystem::path file;
    int line = 0;
    std::string text;
    std::string madeFrom;

    bool isBehind(const std::string& english) const { return !madeFrom.empty() && madeFrom != english; }
};
using Translations = std::map<std::pair<std::string, std::string>, Translation>;  ///< by table and key; only what has a text

Translations readTranslations(const std::filesystem::path& folder, std::string_view language);

/// What a translation has to keep of the English text and lacks: placeholders, colour marks, blanks at its ends, and the lines of a list.
std::optional<std::string> faultOf(const std::string& english, const std::string& translation);

}  // namespace tools
