#include "net/V2Factory.h"

#include <unordered_map>

namespace GameServer {

namespace {

using Creators = std::unordered_map<V2Type, V2HttpData* (*)()>;

Creators collect()
{
    Creators creators;
    for (const auto& family : {
             connectionRequests,
             accountRequests,
             rewardRequests,
             missionRequests,
             rankRequests,
             giftRequests,
             messageRequests,
             statRequests,
             resourceSyncRequests,
             modeSyncRequests,
         }) {
        for (const auto& kind : family) creators.emplace(kind.type, kind.create);
    }
    return creators;
}

}  // namespace

V2HttpData* V2Factory::create(V2Type type)
{
    static const Creators creators = collect();
    const auto creator = creators.find(type);
    if (creator == creators.end()) return nullptr;
    V2HttpData* request = creator->second();
    request->setV2Type(type);
    return request;
}

}  // namespace GameServer
