#pragma once

#include "server/Player.h"

/// The shop. A product is a row of tb_shop_normal, tb_shop_special, tb_shop_stone_hero or tb_shop_contract, with its price and its
/// goods (content/tables/lib/shop.lua); one route sells them all.
namespace server {

constexpr int kRealMoney = 3991;

const Json& productRow(std::int64_t id);         ///< null when there is none
bool isOnSale(Call& call, const Json& product);  ///< to this player now: by its zone, its limit and what the player has

// What boxes share with the other products.

/// A list that comes with the snapshot, and that the game can ask for again.
class ShopList {
public:
    ShopList(int command, std::string_view route, const std::function<Json(Call&)>& list);

private:
    PlayerData data_;
    Route route_;
};

bool payPrice(Call& call, const Json& product);  ///< with a resource, a view of an ad or the call's order; else it refuses
Json offersOf(const std::string& table);         ///< the rows as the game is told them

/// The number of the day, week or month in which a time lies; the same for all times when the type is another.
std::int64_t periodOf(std::int64_t resetType, std::int64_t time);

}  // namespace server
