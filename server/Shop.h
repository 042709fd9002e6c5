#pragma once

#include "server/Player.h"

/// The shop. A product is a row of tb_shop_normal, tb_shop_special, tb_shop_stone_hero or tb_shop_contract, with its price and goods
/// (content/tables/lib/shop.lua). One route sells them all.
namespace server {

constexpr int kRealMoney = 3991;

const Json& productRow(std::int64_t id);         ///< null if there is none
bool isOnSale(Call& call, const Json& product);  ///< to this player now; depends on their zone, the product's limit and what they own

// Shared by boxes and the other products.

/// A list that is part of the snapshot, and that the game can also request separately.
class ShopList {
public:
    ShopList(int command, std::string_view route, const std::function<Json(Call&)>& list);

private:
    PlayerData data_;
    Route route_;
};

bool payPrice(Call& call, const Json& product);  ///< with a resource, an ad view or the call's order; refuses without it
Json offersOf(const std::string& table);         ///< the rows, as sent to the game

/// The number of the day, week or month that contains the time; for other types, all times have the same number.
std::int64_t periodOf(std::int64_t resetType, std::int64_t time);

}  // namespace server
