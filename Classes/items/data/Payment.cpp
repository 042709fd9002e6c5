/*
 * Takes a price from the device's purse and remembers exactly what was taken. The price is first
 * summed into one part for each item, and both the check and the taking use such sums. The
 * remembered parts are then either forgotten, when the payment is kept, or put back, at the latest
 * by the destructor of the shared debt.
 */
#include "items/data/Payment.h"

#include "items/data/UserResourceManager.h"

#include <algorithm>
#include <utility>

namespace {

UserResourceManager& purse() { return *UserResourceManager::getInstance(); }

bool isCovered(const Cost& cost)
{
    // Large categories are compared by the large number, the others by the whole one.
    if (UserResourceManager::isLarge(cost.category)) return purse().isUserResCmp(cost.itemId, cost.category, cost.large);
    if (cost.category == ItemCategory::HeroStone) return purse().getHeroStoneQuantity(cost.itemId) >= cost.whole;
    return purse().getUserResCnt(cost.itemId, cost.category) >= cost.whole;
}

enum class Change { Take, GiveBack };

void apply(Change change, const Cost& cost)
{
    const bool takes = change == Change::Take;
    if (cost.category == ItemCategory::HeroStone)
        return purse().addHeroStoneQuantity(cost.itemId, takes ? -int(cost.whole) : int(cost.whole));

    const auto applyAmount = [&](auto amount) {
        // The cast gives both branches the type void, which the conditional needs; take() has
        // checked the purse beforehand.
        takes ? void(purse().subUserRes(cost.itemId, cost.category, amount)) : purse().addUserRes(cost.itemId, cost.category, amount);
    };
    UserResourceManager::isLarge(cost.category) ? applyAmount(cost.large) : applyAmount(int(cost.whole));
}

/// One part for each item, leaving out those that cost nothing.
Price summed(const Price& price)
{
    Price parts;
    for (Cost cost : price) {
        if (cost.large.isZero()) continue;
        // The category comes first, because the next line derives the item id from it. Afterwards
        // a part that named only the basic resource's id equals one that named only its category.
        if (cost.category == ItemCategory::None) cost.category = UserResourceManager::getBasicItemCategory(cost.itemId);
        if (const int basicId = UserResourceManager::getUserResItemId(cost.category)) cost.itemId = basicId;

        // Without this merging, two parts of 60 would each pass against a purse of 100.
        const auto same =
            std::ranges::find_if(parts, [&](const Cost& part) { return part.category == cost.category && part.itemId == cost.itemId; });
        if (same == parts.end()) {
            parts.push_back(cost);
            continue;
        }
        same->large += cost.large;
        // An overflowing sum stays at the maximum; wrapped around to a negative number, it would
        // look affordable.
        if (__builtin_add_overflow(same->whole, cost.whole, &same->whole)) same->whole = INT64_MAX;
    }
    return parts;
}

}  // namespace

struct Payment::Debt {
    ~Debt() { giveBack(); }

    // After a restart the purse comes from the server, and nothing has to be given back.
    void giveBack()
    {
        // The list is emptied before anything is given back, so a later call or the destructor
        // can't do it twice.
        for (const Cost& cost : std::exchange(taken, {})) {
            if (!login.expired()) apply(Change::GiveBack, cost);
        }
    }

    Price taken;
    std::weak_ptr<const void> login = purse().getLifetime();
};

bool Payment::canAfford(const Price& price)
{
    // Negative parts are refused before summing, where 100 and -90 would pass as 10.
    return std::ranges::none_of(price, [](const Cost& cost) { return cost.large < 0; }) && std::ranges::all_of(summed(price), isCovered);
}

Payment Payment::take(const Price& price)
{
    Payment payment;
    if (!canAfford(price)) return payment;
    payment.debt_ = std::make_shared<Debt>();
    // An empty or free price leaves this list empty, but the payment still counts as true.
    payment.debt_->taken = summed(price);
    for (const Cost& cost : payment.debt_->taken) apply(Change::Take, cost);
    return payment;
}

void Payment::keep() const
{
    // With nothing left in the list, giving back has no effect for any copy.
    if (debt_) debt_->taken.clear();
}

void Payment::giveBack() const
{
    if (debt_) debt_->giveBack();
}

bool Payment::settle(int resultCode) const
{
    resultCode == 0 ? keep() : giveBack();
    return resultCode == 0;
}
