#pragma once

#include "engine/net/LocalTransport.h"
#include "server/Server.h"

namespace desktop {

/// Connects the game to a server inside the program:
/// Transport::use(std::make_unique<LocalTransport>(localServer(server)));
engine::LocalServerFunctions localServer(server::Service& server);

/// A connection on which a request and its answer take up to three seconds, and overtake others: `functions.travel = slowLine(seed)`.
engine::Callback<double()> slowLine(unsigned seed);

}  // namespace desktop
