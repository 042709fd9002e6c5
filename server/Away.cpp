#include "server/Away.h"

namespace server {

void noteSeen(Json& player, std::int64_t now)
{
    const std::int64_t away = now - player.get("Seen").number(now);
    if (away >= kShortestAbsence) player["UnpaidAway"] = player.get("UnpaidAway").number() + away;
    player["Seen"] = now;
}

std::int64_t noteReturn(const Call& call, Json& player)
{
    const std::int64_t logoff = player.get("Seen").number(call.now()) - player.get("UnpaidAway").number();
    if (call.now() - logoff >= kShortestAbsence) player["UnpaidAway"] = call.now() - logoff;
    player["Logoff"] = logoff;
    player["Seen"] = call.now();
    return logoff;
}

}  // namespace server
