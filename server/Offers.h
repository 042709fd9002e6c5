#pragma once

#include "server/Player.h"

/// Offers that pay over time: login packs, growth funds and the chain of packs. The shop sells them as products.
namespace server {

/// Must be called after every purchase. A login pack or fund then starts, and after a pack of the chain the next one is on sale.
/// A second payment for the same product brings its goods, but doesn't change the record.
void noteOfferBought(Call& call, std::int64_t shopId);
bool isOfferPaying(const Json& player, std::int64_t shopId);  ///< whether it is a login pack or fund that the player has
bool isOfferOnSale(const Json& player, std::int64_t shopId);  ///< also true for all other products

}  // namespace server
