#include "server/Player.h"

/// The player's records of the dungeons and the tower. Who has never entered one has none.
namespace server {
namespace {

Handler tell(const char* records)
{
    return [records](Call& call) { call.list = Json::list(call.player.get(records).items()); };
}

const Route towers("POST api/User/Dungeontowers/Check/{player}", signedIn, tell("Towers"));

}  // namespace
}  // namespace server
