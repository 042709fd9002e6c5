#pragma once

#include "server/Player.h"

/// Function buffs: timed ones from items, and free ones on some weekdays.
namespace server {

void startBuffItems(Call& call);  ///< buff items aren't kept: they turn into time as soon as they are given

/// The "FunctionDetails" of the highest running level of that type; 0 if none is running.
double activeBuff(const Call& call, int functionType);

}  // namespace server
