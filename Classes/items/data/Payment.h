#pragma once

#include "foundation/FloatsInteger.h"

#include <memory>
#include <vector>

/// One part of a price. Category 0 follows from the item id; hero stones go by their hero's id.
struct Cost {
    Cost(int category, int itemId, std::int64_t quantity) : category(category), itemId(itemId), whole(quantity), large(quantity) {}
    Cost(int category, int itemId, FloatsInteger quantity) : category(category), itemId(itemId), whole(quantity.toLong()), large(quantity)
    {
    }

    int category;
    int itemId;
    std::int64_t whole;
    FloatsInteger large;  ///< the same, for gold, kcoin and wood
};

using Price = std::vector<Cost>;

/// What a table's cost row states.
template <class Row>
Cost costOf(const Row& row)
{
    return {row.ItemCategory, row.CostItemId, row.Quantity};
}

template <class Rows>
Price priceOf(const Rows& rows)
{
    Price price;
    for (const auto* row : rows) price.push_back(costOf(*row));
    return price;
}

/// The server's purse doesn't cover a price that the device's did. Giving it back would not bring the two together: read it anew.
constexpr bool isShortage(int resultCode) { return resultCode == 6 || resultCode == 2006; }

/// A price paid on the device ahead of the server's answer. Unless it is kept, exactly what was taken comes back, at the latest when
/// the last copy goes: so also when no answer ever comes.
///
///     const Payment payment = Payment::take(priceOf(item.UpgradeDataList));
///     if (!payment) return done(nullptr);
///     V2SM::getInstance()->send(type, parameters, [payment, done](int code) { if (payment.settle(code)) ... });
class Payment {
public:
    static bool canAfford(const Price& price);              ///< parts that name the same item count together
    [[nodiscard]] static Payment take(const Price& price);  ///< all of it; or nothing, and then it is false

    explicit operator bool() const { return debt_ != nullptr; }

    // The first of these decides.
    void keep() const;
    void giveBack() const;
    bool settle(int resultCode) const;  ///< keeps it for 0 and says so; gives it back for any other code

private:
    struct Debt;
    std::shared_ptr<Debt> debt_;
};
