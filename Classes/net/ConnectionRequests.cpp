#include "net/QXServerManager.h"
#include "net/V2ErlHttp.h"
#include "net/V2ErlUserInitData.h"
#include "net/V2Factory.h"

using namespace engine;

namespace GameServer {

/// The web pages for this version of the game.
class V2HttpGameVersion : public V2HttpData {
public:
    V2HttpGameVersion() : V2HttpData(Get, "api/Resource/AppVersions") {}

protected:
    int onParseResponseList(const json::Value& list) override
    {
        auto* server = QXServerManager::getInstance();
        for (const auto& platform : json::items(list)) {
            if (json::getInt(platform, "PlatformInfoId") != getOperatingSystemPlatformID()) continue;
            server->setSNSURL(json::getText(platform, "UpdateURL", server->getSNSURL()));
            server->setCommunityURL(json::getText(platform, "CommunityURL", server->getCommunityURL()));
        }
        return 0;
    }
};

namespace {

const RequestFamily family = {
    kind<V2HttpGameVersion>(V2Type::HttpGameVersion),
    kind<V2ErlUserInitData>(V2Type::ErlUserInitData),
    kind<V2ErlHttp>(V2Type::ErlHttp),
};

}  // namespace

}  // namespace GameServer
