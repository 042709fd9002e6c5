#pragma once

#include "server/Player.h"

/// How long a player was away.
namespace server {

constexpr int kShortestAbsence = 31 * 60;  ///< in seconds: a minute longer than it takes to earn the first key

/// The player is here. Any request may be the first after an absence, which is still rewarded later.
void noteSeen(Json& player, std::int64_t now);

/// The player is back. Returns when their absence began; an earlier absence that hasn't been rewarded yet is part of it.
std::int64_t noteReturn(const Call& call, Json& player);

}  // namespace server
