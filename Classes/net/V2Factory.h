#pragma once

#include "net/V2HttpData.h"

#include <initializer_list>

namespace GameServer {

/// One kind of request and the class that serves it: kind<V2UserLogin>(V2Type::UserLogin).
struct RequestKind {
    V2Type type;
    V2HttpData* (*create)();
};

template <class T>
constexpr RequestKind kind(V2Type type)
{
    return {type, []() -> V2HttpData* { return new T; }};
}

/// Turns a kind of request into a new one.
class V2Factory {
public:
    static V2HttpData* create(V2Type type);  ///< null for a kind that nobody serves
    static bool has(V2Type type);
};

/// A file of requests ends in its table, and joins by it: const RequestFamily family = {kind<V2UserLogin>(V2Type::UserLogin), ...};
struct RequestFamily {
    RequestFamily(std::initializer_list<RequestKind> kinds);
};

}  // namespace GameServer
