#pragma once

#include "server/Player.h"

/// How long a player was away.
namespace server {

constexpr int kShortestAbsence = 31 * 60;  ///< in seconds: a minute more than brings the first key

/// The player is there. What comes first after an absence may be anything, and the absence is owed all the same.
void noteSeen(Json& player, std::int64_t now);

/// The player is back: gives the time since which they count as away. An earlier absence that is still unpaid is part of it.
std::int64_t noteReturn(const Call& call, Json& player);

}  // namespace server
