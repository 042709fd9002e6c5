#include "app/FinderLocaleManager.h"

#include "app/StringTable.h"
#include "app/Texts.h"

#include <algorithm>
#include <cctype>

namespace {

std::string tablePath(std::string_view table, LanguageManager::LanguageType language)
{
    const auto code = LanguageManager::getInstance()->getStrLocale(language);
    return "json/" + code + "/" + engine::format(table, code);
}

}  // namespace

FinderLocaleManager::FinderLocaleManager() = default;
FinderLocaleManager::~FinderLocaleManager() = default;

FinderLocaleManager* FinderLocaleManager::getInstance()
{
    static FinderLocaleManager instance;
    return &instance;
}

const StringTable& FinderLocaleManager::load(const std::string& path)
{
    auto& table = tables_[path];
    if (!table) table = std::make_unique<StringTable>();
    table->refresh(path);
    return *table;
}

const StringTable& FinderLocaleManager::getFile(std::string_view table)
{
    return load(tablePath(table, LanguageManager::getInstance()->getLanguage()));
}

std::string FinderLocaleManager::findString(const StringTable& table, std::string_view key, std::string_view fallback)
{
    if (const auto* found = table.find(key)) return *found;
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
    const auto& file = load(tablePath(table, language));
    return file.isRead() ? findString(file, key, engine::format("key:%s-lan:%d", key, int(language))) : std::string();
}

std::string FinderLocaleManager::getStringCDN(std::string_view key)
{
    const auto* languages = LanguageManager::getInstance();
    const auto& file = load("default_json/" + languages->getStrLocale(languages->getLanguage()) + "_noncdn.json");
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
