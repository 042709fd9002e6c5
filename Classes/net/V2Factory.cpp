/*
 * Creates request objects by their type. Tables of request classes register their creators here
 * when the program starts, and a second class for the same type is a fatal error.
 */
#include "net/V2Factory.h"

#include "engine/core/Log.h"

#include <unordered_map>

namespace GameServer {

namespace {

auto& creators()
{
    // Created on first use, because a RequestFamily in another source file may be constructed
    // before this file's own globals.
    static std::unordered_map<V2Type, V2HttpData* (*)()> creators;
    return creators;
}

}  // namespace

RequestFamily::RequestFamily(std::initializer_list<RequestKind> kinds)
{
    for (const RequestKind& kind : kinds) {
        if (!creators().emplace(kind.type, kind.create).second) engine::log::fatal("two classes serve requests of kind %d", int(kind.type));
    }
}

V2HttpData* V2Factory::create(V2Type type)
{
    const auto creator = creators().find(type);
    if (creator == creators().end()) {
        engine::log::once("no class serves requests of kind %d", int(type));
        return nullptr;
    }
    V2HttpData* request = creator->second();
    request->setV2Type(type);
    return request;
}

bool V2Factory::has(V2Type type) { return creators().contains(type); }

}  // namespace GameServer
