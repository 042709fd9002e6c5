#pragma once

#include "server/Player.h"

/// Function buffs: timed ones from items, and those that everybody has on some weekdays.
namespace server {

void startBuffItems(Call& call);  ///< nobody keeps a buff item: it turns into time as soon as it is given

/// The "FunctionDetails" of the highest level of that type that is running; 0 when none is.
double activeBuff(const Call& call, int functionType);

}  // namespace server
