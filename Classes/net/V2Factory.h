#pragma once

#include "net/V2Type.h"

namespace GameServer {

class V2HttpData;

/// Turns a kind of request into a new one.
class V2Factory {
public:
    static V2HttpData* create(V2Type type);   ///< null for a kind that nobody serves
};

}  // namespace GameServer
