#pragma once

#include "server/Player.h"

/// Offers that pay over time: login packs, growth funds and the chain of packs. The shop sells them as products.
namespace server {

/// After any product is bought: opens the login pack or fund, or moves the chain, that it stands for.
/// One that has been paid for twice brings its goods, and leaves the record alone.
void noteOfferBought(Call& call, std::int64_t shopId);
bool isOfferPaying(const Json& player, std::int64_t shopId);  ///< a login pack or a fund that the player has
bool isOfferOnSale(const Json& player, std::int64_t shopId);  ///< true also for a product that is none of these

}  // namespace server
