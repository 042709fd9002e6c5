#include "desktop/Captions.h"

#include "app/LanguageManager.h"
#include "app/StringTable.h"
#include "engine/core/Pattern.h"

#include <algorithm>
#include <map>
#include <optional>
#include <unordered_map>

namespace desktop {
namespace {

/// A text, split at its placeholders.
struct Pattern {
    std::vector<std::string> words;      ///< between and around the placeholders
    std::vector<std::size_t> arguments;  ///< the placeholders' arguments, by number

    explicit Pattern(const std::string& text) : words(1)
    {
        engine::PatternReader reader(text);
        while (const auto piece = reader.next()) {
            if (piece->placeholder) {
                arguments.push_back(piece->placeholder->argument);
                words.emplace_back();
            } else {
                words.back() += piece->text == "%%" ? "%" : piece->text;
            }
        }
    }

    bool hasWords() const
    {
        const auto hasLetter = [](const std::string& word) {
            return std::ranges::any_of(word, [](char c) { return std::isalpha(static_cast<unsigned char>(c)) || (c & 0x80); });
        };
        return std::ranges::any_of(words, hasLetter);
    }

    /// The values of the arguments, if the text matches the pattern.
    std::optional<std::map<std::size_t, std::string>> match(std::string_view text) const
    {
        if (!text.starts_with(words.front())) return {};
        std::map<std::size_t, std::string> found;
        std::size_t at = words.front().size();
        for (std::size_t i = 0; i < arguments.size(); ++i) {
            const std::string& word = words[i + 1];
            const bool isLast = i + 1 == arguments.size();
            const std::size_t end = isLast ? text.size() - std::min(text.size(), word.size()) : word.empty() ? at + 1 : text.find(word, at);
            if (end == text.npos || end < at || !text.substr(end).starts_with(word)) return {};
            found[arguments[i]] = text.substr(at, end - at);
            at = end + word.size();
        }
        return at == text.size() ? std::optional(found) : std::nullopt;
    }
};

class Dictionary {
public:
    explicit Dictionary(const std::string& language)
    {
        for (const char* name : {"direct", "db", "descript", "server_code", "system", "terms", "talkbox", "noncdn"}) {
            const auto read = [&](const std::string& code) {
                const std::string folder = std::string(name) == "noncdn" ? "default_json/" : "json/" + code + "/";
                StringTable table(folder + code + "_" + name + ".json");
                table.refresh();
                return table.getTexts();
            };
            const auto own = read(language), english = read("en");
            for (std::size_t i = 0; i < std::min(own.size(), english.size()); ++i) {
                Pattern pattern(own[i]);
                if (pattern.arguments.empty())
                    texts_[own[i]].push_back(english[i]);
                else if (pattern.hasWords())
                    patterns_.emplace_back(std::move(pattern), Pattern(english[i]));
            }
        }
    }

    const std::vector<std::string>& find(const std::string& shown)
    {
        const auto known = texts_.find(shown);
        if (known != texts_.end()) return known->second;
        std::vector<std::string> meanings;
        for (const auto& [own, english] : patterns_)
            if (const auto arguments = own.match(shown)) meanings.push_back(fill(english, *arguments));
        // A name followed by something else, as in "Woodland Mask  Lv.2". Some names include the space.
        const std::size_t filled = meanings.size();
        for (std::size_t end = shown.rfind(' '); meanings.size() == filled && end != shown.npos && end > 0;
             end = shown.rfind(' ', end - 1)) {
            for (const std::size_t cut : {end, end + 1}) {
                const auto name = texts_.find(shown.substr(0, cut));
                if (name == texts_.end()) continue;
                for (const std::string& english : name->second) meanings.push_back(english + shown.substr(cut));
            }
        }
        return texts_[shown] = std::move(meanings);
    }

private:
    /// Arguments may be texts themselves, such as a hero's name.
    std::string fill(const Pattern& english, const std::map<std::size_t, std::string>& arguments)
    {
        std::string text = english.words.front();
        for (std::size_t i = 0; i < english.arguments.size(); ++i) {
            const auto argument = arguments.find(english.arguments[i]);
            if (argument != arguments.end()) {
                const auto known = texts_.find(argument->second);
                text += known == texts_.end() || known->second.empty() ? argument->second : known->second.front();
            }
            text += english.words[i + 1];
        }
        return text;
    }

    std::unordered_map<std::string, std::vector<std::string>> texts_;
    std::vector<std::pair<Pattern, Pattern>> patterns_;
};

}  // namespace

const std::vector<std::string>& englishOf(std::string_view shown)
{
    static const std::vector<std::string> kNone;
    static std::map<std::string, Dictionary> dictionaries;
    const auto* languages = LanguageManager::getInstance();
    const std::string code = languages->getStrLocale(languages->getLanguage());
    if (code == "en" || shown.empty()) return kNone;
    return dictionaries.try_emplace(code, code).first->second.find(std::string(shown));
}

}  // namespace desktop
