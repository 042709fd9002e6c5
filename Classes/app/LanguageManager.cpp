/*
 * Chooses the game's language and derives its codes, fonts, voices and names from one table
 * indexed by the language's number. At a start the language comes from the settings, or from the
 * stored choice if the settings allow it, and is then applied to the fonts and the search paths.
 * setLanguage() applies a new one the same way and stores it. The getters read the table through
 * language_ or through the language they are given, so they follow a change at once. The
 * conversions from device codes and list numbers don't touch this state.
 */
#include "app/LanguageManager.h"

#include "app/FinderLocaleManager.h"
#include "app/GameApplication.h"
#include "app/PlayerPrefs.h"
#include "app/Reset.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/storage/Config.h"
#include "engine/text/Font.h"
#include "items/data/Items.h"

#include <algorithm>

namespace {

struct Language {
    std::string_view code;
    std::string_view font;
    std::string_view voice;
    std::string_view tag;   // the system's name for it
    std::string_view name;  // in English, the servers' name for it
};
// The rows must stand in the order of LanguageType, because the enum's value is used as the index
// and withCode() turns a row's position back into the enum. The assertion below compares only the
// number of rows, so two swapped rows would still compile.
constexpr Language kLanguages[] = {
    {"en", "NotoSansCJK.ttf", "en", "en", "English"},
    {"ko", "MapleK.ttf", "ko", "ko", "Korean"},
    {"jp", "NotoSansCJK.ttf", "jp", "ja", "Japanese"},
    {"de", "NotoSansCJK.ttf", "cs", "de", "German"},
    {"fr", "NotoSansCJK.ttf", "cs", "fr", "French"},
    {"th", "IBMPlexSansThai.ttf", "cs", "th", "Thai"},
    {"vn", "NotoSansCJK.ttf", "cs", "vi", "Vietnamese"},
    {"id", "NotoSansCJK.ttf", "cs", "id", "Indonesian"},
    {"cs", "NotoSansCJK.ttf", "cs", "zh-cn", "ChineseSimplified"},
    {"ct", "NotoSansCJK.ttf", "cs", "zh-tw", "ChineseTraditional"},
    {"es", "NotoSansCJK.ttf", "cs", "es", "Spanish"},
    {"pt", "NotoSansCJK.ttf", "cs", "pt", "Portuguese"},
    {"it", "NotoSansCJK.ttf", "cs", "it", "Italian"},
    {"ru", "NotoSansCJK.ttf", "cs", "ru", "Russian"},
};
static_assert(std::size(kLanguages) == LanguageManager::LanguageCount);

struct DeviceCode {
    std::string_view codes;  // separated by blanks
    LanguageManager::LanguageType language;
};
// Each text begins and ends with a blank, because convertLanguageTypeCode() searches for the code
// with a blank on both sides. That way "zh" matches only the Simplified Chinese row and isn't
// found inside "zh-TW".
constexpr DeviceCode kDeviceCodes[] = {
    {" ja ", LanguageManager::Japanese},
    {" id in ", LanguageManager::Indonesian},
    {" de ", LanguageManager::German},
    {" fr fr-FR fr-CA ", LanguageManager::French},
    {" th ", LanguageManager::Thai},
    {" vi ", LanguageManager::Vietnamese},
    {" ko ", LanguageManager::Korean},
    {" zh zh-CN zh-CHS zh-rCN zh-Hans zh-Hans-KR zh-SG ", LanguageManager::SimplifiedChinese},
    {" zh-CHT zh-MO zh-HK zh-TW zh-rTW zh-Hant zh-Hant-KR zh-Hant-HK zh-Hant-TW zh-Hant-MO ", LanguageManager::TraditionalChinese},
    {" es-ES es-419 es mx es-MX co es-CO ", LanguageManager::Spanish},
    {" pt-BR pt ", LanguageManager::Portuguese},
    {" it ", LanguageManager::Italian},
    {" ru ", LanguageManager::Russian},
};

LanguageManager::LanguageType startLanguage()
{
    const std::string code = engine::Config::getText("language.start", "cs");
    const auto language = LanguageManager::withCode(code);
    if (!language) engine::log::once("unknown language in the setting language.start: %s", code);
    // A code that no row has is logged and replaced by Simplified Chinese, so the caller gets a
    // valid language in every case.
    return language.value_or(LanguageManager::SimplifiedChinese);
}

bool isKnown(LanguageManager::LanguageType language) { return language >= 0 && language < LanguageManager::LanguageCount; }

// Keeps the index inside the table: a number outside the enum gets row 0, English.
int nameNumber(LanguageManager::LanguageType language) { return isKnown(language) ? int(language) : 0; }

/// Applies the fonts and the pictures with text for the language that has just been chosen.
void showLanguage(LanguageManager::LanguageType language)
{
    engine::Fonts::setLanguage(kLanguages[nameNumber(language)].tag);
    GameApplication::setSearchPaths();
}

std::string fontFile(std::string_view name) { return "fonts/" + std::string(name); }

// A restart runs init() again, so the language is read anew from the settings and a choice that
// isn't to be remembered is dropped.
const ResetAtRestart reset(Reset::Application, [] { LanguageManager::getInstance()->dailyReset(); });

}  // namespace

void LanguageManager::init()
{
    soundCodes_ = {"en", "ko", "jp"};
    loadLanguage();
}

void LanguageManager::loadLanguage()
{
    language_ = startLanguage();
    if (engine::Config::getBool("language.remember")) {
        const auto chosen = LanguageType(PlayerPrefs::getInstance()->getForKey("language.selected", int(language_)));
        // The stored number is cast without a check, so it is tested here; one outside the table
        // leaves the start language in place.
        if (isKnown(chosen)) language_ = chosen;
    }
    showLanguage(language_);
}

bool LanguageManager::initializeLanguage()
{
    auto* prefs = PlayerPrefs::getInstance();
    // The flag is missing on the first run, which therefore stores the start language as the
    // selected one. Later runs only load, so they don't overwrite a choice that the player has
    // made.
    const bool known = prefs->getForKey("language.initialize", false);
    if (known) {
        loadLanguage();
    } else {
        setLanguage(startLanguage());
        prefs->setForKey("language.initialize", true);
    }
    return known;
}

void LanguageManager::setLanguage(LanguageType language)
{
    language_ = language;
    showLanguage(language);
    // The choice is stored even when "language.remember" is off; loadLanguage() then doesn't read
    // it.
    PlayerPrefs::getInstance()->setForKey("language.selected", int(language));
}

std::string LanguageManager::getStrLocale(LanguageType language) const { return std::string(kLanguages[nameNumber(language)].code); }

std::optional<LanguageManager::LanguageType> LanguageManager::withCode(std::string_view code)
{
    const auto* language = std::ranges::find(kLanguages, code, &Language::code);
    if (language == std::end(kLanguages)) return {};
    // The distance from the first row is the enum's value: "jp" is found in row 2, which is
    // Japanese.
    return LanguageType(language - kLanguages);
}

std::string LanguageManager::getEnglishName(LanguageType language) { return std::string(kLanguages[nameNumber(language)].name); }

std::string LanguageManager::getStrName(LanguageType language) const
{
    // The language's number is part of the text's key: Japanese, number 2, gives "ui_0094_02".
    return FinderLocaleManager::getInstance()->getString("%s_direct.json", engine::format("ui_0094_%02d", nameNumber(language)));
}

std::string LanguageManager::getStrNameCDN(LanguageType language) const
{
    return FinderLocaleManager::getInstance()->getStringCDN(engine::format("LANGUAGE_00%02d", nameNumber(language)));
}

std::string LanguageManager::getFont() const
{
    // Here an unknown language gives an empty name, not the font of row 0 as nameNumber() would.
    if (!fontFile_ || !isKnown(language_)) return {};
    return fontFile(kLanguages[language_].font);
}

std::string LanguageManager::getFontBold() const { return fontFile("MiSans-Bold.ttf"); }

std::string LanguageManager::getFontDemiBold() const { return fontFile("MiSans-Demibold.ttf"); }

std::string LanguageManager::getPriceFont(int priceCategory) const
{
    // Only Korean tells price categories apart; the other languages, and Korean without downloaded
    // fonts, get the regular font.
    if (!fontFile_ || language_ != Korean) return getFont();
    return priceCategory == ItemCategory::RealMoney ? fontFile("NotoSansCJK.ttf") : "res/back_font/MapleK.ttf";
}

std::string LanguageManager::getLanguageSoundCode() const { return isKnown(language_) ? std::string(kLanguages[language_].voice) : "cs"; }

std::vector<std::string> LanguageManager::splitString(std::string_view text, std::string_view delimiters)
{
    if (text.empty() || delimiters.empty()) return {};
    auto pieces = engine::split(text, delimiters);
    // If the split leaves no piece, the whole text becomes the only one, so the result is empty
    // only for an empty text or no delimiters.
    if (pieces.empty()) pieces.emplace_back(text);
    return pieces;
}

std::string LanguageManager::gLanguage(const std::string& text, std::string_view delimiters) const
{
    // For languages other than German the list stays empty and the text is returned unchanged. In
    // German "12.50" split at "." gives "12" and "50", which are joined as "12,50".
    const auto pieces = language_ == German ? splitString(text, delimiters) : std::vector<std::string>();
    if (pieces.empty()) return text;
    std::string joined = pieces.front();
    for (std::size_t i = 1; i < pieces.size(); ++i) joined += "," + pieces[i];
    return joined;
}

LanguageManager::LanguageType LanguageManager::convertLanguageType(int index) const
{
    constexpr LanguageType kByIndex[] = {English, SimplifiedChinese, English, Italian,  German,  Spanish,
                                         English, Russian,           Korean,  Japanese, English, Portuguese};
    // Entry 0 only fills the place before the first valid index. Index 1 gives Simplified Chinese
    // and 11 Portuguese, while 0, 12 and negative numbers give English.
    return index >= 1 && index < int(std::size(kByIndex)) ? kByIndex[index] : English;
}

LanguageManager::LanguageType LanguageManager::convertLanguageTypeCode(std::string_view deviceCode)
{
    // A code with a blank inside could match across two neighbouring codes, as "id in" would in
    // the Indonesian row, so it is refused first. The search below is case-sensitive: "pt-BR" is
    // found, "pt-br" gives English.
    if (deviceCode.empty() || deviceCode.find(' ') != std::string_view::npos) return English;
    const std::string code = " " + std::string(deviceCode) + " ";
    for (const auto& row : kDeviceCodes) {
        if (row.codes.find(code) != std::string_view::npos) return row.language;
    }
    return English;
}
