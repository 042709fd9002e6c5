#pragma once

#include "foundation/FloatsInteger.h"

#include <memory>
#include <vector>

/// One part of a price. Category 0 means that the item id tells the category; hero stones use their hero's id.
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

/// The cost in a table's row.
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

/// The server's purse doesn't cover a price that the device's purse did. Giving it back wouldn't make the two agree: the purse has to be
/// read again.
constexpr bool isShortage(int resultCode) { return resultCode == 6 || resultCode == 2006; }

/// A price paid on the device ahead of the server's answer. Unless it is kept, exactly what was taken is given back, at the latest when the
/// last copy is destroyed: so this also works when no answer ever comes.
///
///     const Payment payment = Payment::take(priceOf(item.UpgradeDataList));
///     if (!payment) return done(nullptr);
///     V2SM::getInstance()->send(type, parameters, [payment, done](int code) { if (payment.settle(code)) ... });
class Payment {
public:
    static bool canAfford(const Price& price);              ///< parts for the same item are added up
    [[nodiscard]] static Payment take(const Price& price);  ///< takes all of it, or nothing: then the payment is false

    explicit operator bool() const { return debt_ != nullptr; }

    // Only the first of these calls has an effect.
    void keep() const;
    void giveBack() const;
    bool settle(int resultCode) const;  ///< for 0, keeps it and returns true; for any other code, gives it back

private:
    struct Debt;
    std::shared_ptr<Debt> debt_;
};
