#pragma once

#include "server/Json.h"

/// Gives heroes and skins to the player.
namespace server {

/// The first copy joins the roster, in the hero's default skin. Each further copy becomes hero stones.
void grantHero(Json& player, std::int64_t heroId, double copies);
void grantSkin(Json& player, std::int64_t skinId, double copies);  ///< further copies become rewards

void giveFirstParty(Json& player);
bool hasHero(const Json& player, std::int64_t heroId);

}  // namespace server
