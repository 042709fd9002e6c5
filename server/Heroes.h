#pragma once

#include "server/Json.h"

/// The player's heroes and skins, for the routes that hand them out.
namespace server {

/// A first copy joins the roster in its own skin; each further one becomes the hero's stones.
void grantHero(Json& player, std::int64_t heroId, double copies);
void grantSkin(Json& player, std::int64_t skinId, double copies);  ///< further copies are paid out

void giveFirstParty(Json& player);
bool hasHero(const Json& player, std::int64_t heroId);

}  // namespace server
