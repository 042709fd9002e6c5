#pragma once

#include "server/Player.h"

namespace server {

/// The player is back: gives the time since which they count as away. An earlier absence that is still unpaid is part of it.
std::int64_t noteReturn(const Call& call, Json& player);

}  // namespace server
