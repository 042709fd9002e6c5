#pragma once

#include "server/Player.h"

/// Passes. Each is bought once, and unlocks the second row of rewards of its feature.
namespace server {

enum PassType : int { AdventurePass = 1, TowerPass = 2 };

bool hasPass(const Json& player, PassType type);
void grantPass(Json& player, PassType type);  ///< a running game is told with the list 10067

}  // namespace server
