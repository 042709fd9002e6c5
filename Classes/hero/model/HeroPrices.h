#pragma once

#include "items/data/Items.h"
#include "items/data/Payment.h"

/// The cost of a grade or a skill for one hero. Hero stones are that hero's own.
template <class Row>
Cost heroCostOf(int heroId, const Row& row)
{
    return {row.ItemCategory, row.ItemCategory == ItemCategory::HeroStone ? heroId : row.CostItemId, std::int64_t(row.Quantity)};
}

template <class Rows>
Price heroPriceOf(int heroId, const Rows& rows)
{
    Price price;
    for (const auto* row : rows) price.push_back(heroCostOf(heroId, *row));
    return price;
}
