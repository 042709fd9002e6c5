#pragma once

#include <string>

namespace server {
class Server;
}

namespace desktop {

/// What a walk waits for or expects: NAME, "text", no NAME, scene 13, zone >= 3, agreed.
/// Empty when it holds; else what is the case instead. Without a server only the game's side can be asked.
std::string whyNot(const std::string& condition, server::Server* server);

bool isSceneOpen(int type);  ///< it runs, and its curtain is up

}  // namespace desktop
