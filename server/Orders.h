#pragma once

#include "server/Player.h"

/// Purchases with real money. The game places an order, the phone's store takes the money, and the game reports the payment. Then the game
/// asks for the goods, with the order's id.
namespace server {

/// Replaces pay() for products that cost money: uses up the paid order that the address names, or refuses.
bool spendOrder(Call& call, std::int64_t shopId);

/// The product of the order that the address names; 0 without one. After a restart, the game may only know the order's id.
std::int64_t orderedProduct(const Call& call);

std::int64_t orderTime(const Call& call);  ///< when that order was placed; now if that isn't known

}  // namespace server
