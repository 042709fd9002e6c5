#pragma once

#include <string>

namespace server {
class Server;
}

namespace desktop {

/// What a walk waits for or expects: NAME, "text", no NAME, scene boss-dungeon, zone >= 3, agreed.
/// Returns an empty text if the condition is true, otherwise what is wrong. Without a server, only the game's state can be checked.
std::string whyNot(const std::string& condition, server::Server* server);

}  // namespace desktop
