/*
 * Builds the game's surroundings and takes them down again. The constructor sets the folders,
 * hands the phone to Host, opens a server on server.db and connects Transport to it; the
 * destructor disconnects, then saves. The free functions change the connection or the language
 * without touching the class.
 */
#include "desktop/Surroundings.h"

#include "app/LanguageManager.h"
#include "desktop/Folders.h"
#include "desktop/LocalServer.h"
#include "desktop/Phone.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/storage/Config.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>

using namespace engine;

namespace desktop {

Surroundings::Surroundings(const std::string& dataFolder, bool hasWindow)
{
    std::error_code ignored;  // the first write reports it
    std::filesystem::create_directories(dataFolder, ignored);
    Files::setAssetRoot(contentFolder());
    Files::setWritablePath(std::filesystem::absolute(dataFolder).lexically_normal().string());
    Preferences::close();

    auto phone = makePhone(hasWindow);
    // Host takes over the ownership in the next line, so this pointer is valid only while Host
    // keeps the phone.
    phone_ = phone.get();
    Host::use(std::move(phone));

    server_ = std::make_unique<server::Server>(Files::writablePath() + "server.db", &Clock::unixTime);
    Transport::use(std::make_unique<LocalTransport>(localServer(*server_)));
}

Surroundings::~Surroundings()
{
    // The transport was built on *server_, so it goes before the server is saved and then
    // destroyed.
    Transport::use(nullptr);
    Config::setOverrides({});
    server_->save();
    Preferences::flush();
    Preferences::close();
}

bool Surroundings::isUsable() const
{
    // Without accounts, a missing device file is normal. With them, deviceId() isn't even asked
    // for while the file is missing.
    const bool isFirstStart = server_->lookAtCommon().get("Accounts").members().empty();
    if (isFirstStart || Files::exists(deviceFile())) return server_->isUsable() && !deviceId().empty();
    log::error(
        "%s is missing. It is the key to the player in server.db: restore it, or move server.db and its -wal file away to begin again",
        deviceFile());
    return false;
}

void useServer(const std::string& address)
{
    Transport::use(nullptr);
    Config::setOverrides(
        {{"server.gate.url", address}, {"server.game.url", address}, {"server.allow.plain", address.starts_with("http://")}});
}

void useLanguage(std::string_view code)
{
    Config::addOverride("language.start", code);
    Config::load();
    LanguageManager::getInstance()->loadLanguage();
}

std::string languageOfLocale(std::string_view locale)
{
    std::string code(locale.substr(0, locale.find_first_of(".@:")));
    std::ranges::replace(code, '_', '-');
    auto language = LanguageManager::convertLanguageTypeCode(code);
    // English also stands for an unknown code, so "de-AT" gets a second try as "de".
    if (language == LanguageManager::English) language = LanguageManager::convertLanguageTypeCode(code.substr(0, code.find('-')));
    return LanguageManager::getInstance()->getStrLocale(language);
}

std::string computersLanguage()
{
    // The order in which gettext looks; a variable that is set but empty is passed over.
    for (const char* variable : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* locale = std::getenv(variable);
        if (locale && *locale) return languageOfLocale(locale);
    }
    return "en";
}

}  // namespace desktop
