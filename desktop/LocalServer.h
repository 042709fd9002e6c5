#pragma once

#include "engine/net/LocalTransport.h"
#include "server/Server.h"

namespace desktop {

/// Lets the game speak to a server inside the program:
/// Transport::use(std::make_unique<LocalTransport>(localServer(server)));
engine::LocalServerFunctions localServer(server::Service& server);

}  // namespace desktop
