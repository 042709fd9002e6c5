#include "net/QXServerManager.h"

#include "app/DeviceInfo.h"
#include "app/LanguageManager.h"
#include "app/Reset.h"
#include "engine/host/Host.h"
#include "engine/net/Http.h"
#include "engine/storage/Config.h"

using namespace engine;

namespace {

// Addresses depend on the deployment; these are used until the configuration names others.
constexpr const char* kGameUrl = "https://game.brask.example:9010";
constexpr const char* kGateUrl = "https://gate.brask.example";
constexpr const char* kSnsUrl = "https://www.brask.example/social";
constexpr const char* kCommunityUrl = "https://www.brask.example/community";

const ResetAtRestart reset(Reset::Connection, [] { QXServerManager::getInstance()->dailyReset(); });

}  // namespace

void QXServerManager::init()
{
    settings_ = {};
    serverState = ServerNormal;
    versionCheckState = 0;

    settings_.gameUrl = Config::getText("server.game.url", kGameUrl);
    settings_.gateUrl = Config::getText("server.gate.url", kGateUrl);
    settings_.snsUrl = Config::getText("server.sns.url", kSnsUrl);
    settings_.communityUrl = Config::getText("server.community.url", kCommunityUrl);
    settings_.clientKey = Config::getText("server.client.key", "wb3");
    HttpClient::setCertificates(Config::getText("server.certificates"));  // an asset in PEM form; without one, the system's store

    settings_.gameVersion = Host::text(Host::Activity, "getAppVersion");
    settings_.deviceId = DeviceInfo::getUUID();
    settings_.deviceModel = DeviceInfo::getDeviceModel();
    settings_.deviceSystemVersion = DeviceInfo::getSystemVersion();
    settings_.deviceMemory = DeviceInfo::getDeviceMemory();
}

void QXServerManager::setServerState(ServerState state)
{
    if (!settings_.ignoreStateTest) serverState = state;
}

bool QXServerManager::acceptGameURL(const std::string& address)
{
    constexpr std::string_view kEncrypted = "https://", kPlain = "http://";
    const bool encrypted = address.starts_with(kEncrypted) && address.size() > kEncrypted.size();
    const bool plain = address.starts_with(kPlain) && address.size() > kPlain.size() && Config::getBool("server.allow.plain");
    if (!encrypted && !plain && address != settings_.gameUrl) return false;
    settings_.gameUrl = address.substr(0, address.find_last_not_of('/') + 1);  // paths are added with a slash
    return true;
}

std::string QXServerManager::getProvider(int store) { return store == 1 ? "appstore" : store == 2 ? "googleplay" : ""; }

std::string QXServerManager::getNetworkType(int network) { return network == 1 ? "gamecenter" : network == 2 ? "googlegames" : ""; }

std::string QXServerManager::getLocaleStr(int language) { return LanguageManager::getEnglishName(LanguageManager::LanguageType(language)); }
