#include "server/Player.h"

/// The player's records of the dungeons, the tower and the league. Who has never entered one has none.
namespace server {
namespace {

Handler tell(const char* records)
{
    return [records](Call& call) { call.list = Json::list(call.player.get(records).items()); };
}

const Route towers("POST api/User/Dungeontowers/Check/{player}", signedIn, tell("Towers"));

const Route league("GET api/User/PvP/League/Events/{player}/{type}", signedIn,
                   [](Call& call) { call.object = call.player.get("Leagues").get(call.number("type")); });

}  // namespace
}  // namespace server
