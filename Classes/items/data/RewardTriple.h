#pragma once

#include "items/data/RewardList.h"

/// Reads [category, item, quantity], the form of rewards in events and packs. The quantity may be a number or a text.
inline RewardList::Entry readRewardTriple(const engine::json::Value& list)
{
    const auto parts = engine::json::items(list);
    const auto number = [&](std::size_t place) { return place < parts.size() && parts[place].IsInt() ? parts[place].GetInt() : 0; };
    const bool isText = parts.size() > 2 && parts[2].IsString();
    return {.ItemCategory = number(0), .ItemId = number(1), .Quantity = isText ? parts[2].GetString() : std::to_string(number(2))};
}
