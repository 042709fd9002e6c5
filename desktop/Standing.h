#pragma once

#include "foundation/FloatsInteger.h"

#include <map>
#include <string>

namespace server {
class Server;
}

namespace desktop {

/// The player's progress, as numbers by name: id, zone, gold, ruby, heroes, levels, equipment, and the rest of the purse.
using Standing = std::map<std::string, FloatsInteger, std::less<>>;

Standing clientStanding();                              ///< according to the game
Standing serverStanding(const server::Server& server);  ///< according to the server

/// Lists everything on which game and server disagree, like "ruby 300 / 250"; otherwise empty. Compares seven digits, including what the
/// game has yet to report. Repeated calls should pass `peaks`: a large amount is rounded coarsely, and the error remains when it has been
/// spent.
std::string disagreement(const server::Server& server, Standing* peaks = nullptr);

}  // namespace desktop
