#pragma once

#include "foundation/Manager.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The language that the game is shown in, and everything that depends on it: table codes, fonts, voices.
class LanguageManager : public Manager<LanguageManager> {
public:
    enum LanguageType : int {
        English,
        Korean,
        Japanese,
        German,
        French,
        Thai,
        Vietnamese,
        Indonesian,
        SimplifiedChinese,
        TraditionalChinese,
        Spanish,
        Portuguese,
        Italian,
        Russian,
        LanguageCount
    };

    LanguageType getLanguage() const { return language_; }
    void setLanguage(LanguageType language);                 ///< until the next start
    std::string getStrLocale(LanguageType language) const;   ///< the code in names of tables and folders: "cs"
    std::string getStrName(LanguageType language) const;     ///< in the current language
    std::string getStrNameCDN(LanguageType language) const;  ///< the same before the tables have been downloaded
    static std::string getEnglishName(LanguageType language);
    static std::optional<LanguageType> withCode(std::string_view code);

    // Font files; the regular one is empty (the system's font) until the fonts have been downloaded.
    std::string getFont() const;
    std::string getFontBold() const;
    std::string getFontDemiBold() const;
    std::string getPriceFont(int priceCategory) const;
    bool getIsFontFile() const { return fontFile_; }
    void setIsFontFile(bool there) { fontFile_ = there; }

    std::string getLanguageSoundCode() const;  ///< of the voices: "en", "ko", "jp" or "cs"
    const std::vector<std::string>& getSoundCodeList() const { return soundCodes_; }

    static std::vector<std::string> splitString(std::string_view text, std::string_view delimiters);
    std::string gLanguage(const std::string& text, std::string_view delimiters) const;  ///< 12.50 becomes 12,50 in German

    // Every start uses the edition's own language, or the one in the setting "language.start".
    // With the setting "language.remember", the player's last choice takes precedence.
    bool initializeLanguage();  ///< at boot; returns whether the game has run here before
    void loadLanguage();
    LanguageType convertLanguageType(int index) const;                         ///< from a numbered list, 1 to 11
    static LanguageType convertLanguageTypeCode(std::string_view deviceCode);  ///< "pt-BR"; English for an unknown one
    void sendServerChangeLanguage() {}

    void init();
    void dailyReset() { init(); }

private:
    LanguageType language_ = English;
    std::vector<std::string> soundCodes_;
    bool fontFile_ = false;
};
