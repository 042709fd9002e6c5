#include "app/FinderLocaleManager.h"

#include "app/Texts.h"
#include "engine/core/Log.h"

#include <algorithm>
#include <cctype>

namespace {

constexpr std::string_view kShippedTable = "%s_noncdn.json";

std::string tablePath(std::string_view table, LanguageManager::LanguageType language)
{
    const auto code = LanguageManager::getInstance()->getStrLocale(language);
    const auto folder = table == kShippedTable ? "default_json/" : "json/" + code + "/";
    return folder + engine::format(table, code);
}

}  // namespace

FinderLocaleManager* FinderLocaleManager::getInstance()
{
    static FinderLocaleManager instance;
    return &instance;
}

void FinderLocaleManager::setIsJsonFile(bool there)
{
    jsonFile_ = there;
    for (auto& [language, tables] : tables_) {
        for (auto& [pattern, table] : tables) table.distrust();
    }
}

const StringTable& FinderLocaleManager::load(std::string_view table, LanguageManager::LanguageType language)
{
    auto& tables = tables_[language];
    auto known = tables.find(table);
    if (known == tables.end()) known = tables.emplace(table, tablePath(table, language)).first;
    known->second.refresh();
    return known->second;
}

const StringTable& FinderLocaleManager::getFile(std::string_view table)
{
    return load(table, LanguageManager::getInstance()->getLanguage());
}

std::string FinderLocaleManager::findString(const StringTable& table, std::string_view key, std::string_view fallback)
{
    if (const auto* found = table.find(key)) return *found;
    const bool isKey = !key.empty() && std::islower(static_cast<unsigned char>(key.front()));  // prices are passed here too
    if (isKey && fallback.empty() && table.isRead()) engine::log::once("no text %s", key);
    return std::string(fallback.empty() ? key : fallback);
}

std::string FinderLocaleManager::getString(std::string_view table, std::string_view key, std::string_view fallback)
{
    if (!jsonFile_) return getStringCDN(key);
    return findString(getFile(table), key, fallback);
}

std::string FinderLocaleManager::getServerCode(std::string_view prefix, int code)
{
    return getString("%s_server_code.json", prefix.empty() ? engine::toText(code) : engine::format("%s_%d", prefix, code));
}

std::string FinderLocaleManager::getStringByLanguage(std::string_view table, std::string_view key, LanguageManager::LanguageType language)
{
    if (!jsonFile_) return getStringCDN(key);
    const auto& file = load(table, language);
    return file.isRead() ? findString(file, key, engine::format("key:%s-lan:%d", key, int(language))) : std::string();
}

std::string FinderLocaleManager::getStringCDN(std::string_view key)
{
    const auto& file = getFile(kShippedTable);
    return file.isRead() ? findString(file, key) : std::string();
}

bool FinderLocaleManager::findLockedString(std::string_view text)
{
    const auto holds = [text](std::string_view part) { return !part.empty() && text.find(part) != std::string_view::npos; };
    if (std::ranges::any_of(std::initializer_list<std::string_view>{"\"", " ", "%", "null"}, holds)) return true;
    return std::ranges::any_of(getFile("%s_lock.json").getTexts(), holds);
}

bool FinderLocaleManager::checkString(std::string_view pattern, std::string_view text)
{
    const auto same = [](unsigned char a, unsigned char b) { return a == b || (a < 128 && b < 128 && std::tolower(a) == std::tolower(b)); };
    auto place = text.begin();
    for (const char wanted : pattern) {
        place = std::find_if(place, text.end(), [&](char c) { return same(c, wanted); });
        if (place == text.end()) return false;
        ++place;
    }
    return true;
}

std::string text(std::string_view key) { return FinderLocaleManager::getInstance()->getString("%s_direct.json", key); }

std::string dbText(std::string_view key) { return FinderLocaleManager::getInstance()->getString("%s_db.json", key); }

std::string descriptText(std::string_view key) { return FinderLocaleManager::getInstance()->getString("%s_descript.json", key); }
