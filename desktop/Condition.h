#pragma once

#include <string>

namespace server {
class Server;
}

namespace desktop {

/// What a walk waits for or expects: NAME, "text", no NAME, scene boss-dungeon, zone >= 3, agreed.
/// Empty when it holds; else what is the case instead. Without a server only the game's side can be asked.
std::string whyNot(const std::string& condition, server::Server* server);

}  // namespace desktop
