#pragma once

#include "net/V2HttpData.h"

#include <initializer_list>

namespace GameServer {

/// One kind of request and its class: kind<V2UserLogin>(V2Type::UserLogin).
struct RequestKind {
    V2Type type;
    V2HttpData* (*create)();
};

template <class T>
constexpr RequestKind kind(V2Type type)
{
    return {type, []() -> V2HttpData* { return new T; }};
}

/// Makes a new request of a given kind.
class V2Factory {
public:
    static V2HttpData* create(V2Type type);  ///< null for a kind without a class
    static bool has(V2Type type);
};

/// A file of requests registers them with a table at its end: const RequestFamily family = {kind<V2UserLogin>(V2Type::UserLogin), ...};
struct RequestFamily {
    RequestFamily(std::initializer_list<RequestKind> kinds);
};

}  // namespace GameServer
