#pragma once

#include "app/LanguageManager.h"
#include "app/StringTable.h"

#include <map>
#include <string>
#include <string_view>

/// Finds every text that the game shows, in the string tables of the current language.
/// A table that is replaced on disk takes effect in the next frame. Most callers want the short helpers of Texts.h.
class FinderLocaleManager {
public:
    static FinderLocaleManager* getInstance();

    /// table: the pattern of a file name, such as "%s_direct.json". A missing key gives the fallback, or the key itself.
    std::string getString(std::string_view table, std::string_view key, std::string_view fallback = {});
    std::string getServerCode(std::string_view prefix, int code);  ///< the text for a server's result code
    std::string getStringByLanguage(std::string_view table, std::string_view key, LanguageManager::LanguageType language);
    std::string getStringCDN(std::string_view key);  ///< from the table that ships with the program
    bool findLockedString(std::string_view text);    ///< whether it is forbidden as a nickname

    bool getIsJsonFile() const { return jsonFile_; }
    void setIsJsonFile(bool there);  ///< if false, every text comes from the shipped table. Replaced tables take effect at once.

    const StringTable& getFile(std::string_view table);
    static std::string findString(const StringTable& table, std::string_view key, std::string_view fallback = {});
    static bool checkString(std::string_view pattern, std::string_view text);

private:
    using TablesByPattern = std::map<std::string, StringTable, std::less<>>;

    const StringTable& load(std::string_view table, LanguageManager::LanguageType language);

    bool jsonFile_ = false;
    std::map<LanguageManager::LanguageType, TablesByPattern> tables_;
};
