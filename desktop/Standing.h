#pragma once

#include "foundation/FloatsInteger.h"

#include <map>
#include <string>

namespace server {
class Server;
}

namespace desktop {

/// Where the player stands, in numbers by name: id, zone, gold, ruby, heroes, levels, equipment, and the rest of the purse.
using Standing = std::map<std::string, FloatsInteger, std::less<>>;

Standing clientStanding();                              ///< what the game believes
Standing serverStanding(const server::Server& server);  ///< what the server holds of the same player

/// "ruby 300 / 250" for all that the two hold or have counted differently, to seven digits and with what waits to be reported; else empty.
/// Who asks again and again keeps `peaks`: a purse that was large was rounded coarsely, which shows once it is spent.
std::string disagreement(const server::Server& server, Standing* peaks = nullptr);

}  // namespace desktop
