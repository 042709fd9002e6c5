#pragma once

#include "net/V2HttpData.h"

#include <span>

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
};

// Each family of requests is a file that ends in its table.
extern const std::span<const RequestKind> connectionRequests;
extern const std::span<const RequestKind> accountRequests;
extern const std::span<const RequestKind> rewardRequests;
extern const std::span<const RequestKind> missionRequests;
extern const std::span<const RequestKind> rankRequests;
extern const std::span<const RequestKind> giftRequests;
extern const std::span<const RequestKind> messageRequests;
extern const std::span<const RequestKind> statRequests;
extern const std::span<const RequestKind> resourceSyncRequests;
extern const std::span<const RequestKind> modeSyncRequests;

}  // namespace GameServer
