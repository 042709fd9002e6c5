#include "items/data/Payment.h"

#include "items/data/UserResourceManager.h"

#include <utility>

namespace {

UserResourceManager& purse() { return *UserResourceManager::getInstance(); }

bool isCovered(const Cost& cost)
{
    if (UserResourceManager::isLarge(cost.category)) return purse().isUserResCmp(cost.itemId, cost.category, cost.large);
    if (cost.category == ItemCategory::HeroStone) return purse().getHeroStoneQuantity(cost.itemId) >= cost.whole;
    return purse().getUserResCnt(cost.itemId, cost.category) >= cost.whole;
}

void subtract(const Cost& cost)
{
    if (UserResourceManager::isLarge(cost.category)) {
        purse().subUserRes(cost.itemId, cost.category, cost.large);
    } else if (cost.category == ItemCategory::HeroStone) {
        purse().addHeroStoneQuantity(cost.itemId, -int(cost.whole));
    } else {
        purse().subUserRes(cost.itemId, cost.category, int(cost.whole));
    }
}

void add(const Cost& cost)
{
    if (UserResourceManager::isLarge(cost.category)) {
        purse().addUserRes(cost.itemId, cost.category, cost.large);
    } else if (cost.category == ItemCategory::HeroStone) {
        purse().addHeroStoneQuantity(cost.itemId, int(cost.whole));
    } else {
        purse().addUserRes(cost.itemId, cost.category, int(cost.whole));
    }
}

/// One part for each item that costs anything.
Price summed(const Price& price)
{
    Price parts;
    for (Cost cost : price) {
        if (cost.large.isZero()) continue;
        if (cost.category == ItemCategory::None) cost.category = UserResourceManager::getBasicItemCategory(cost.itemId);
        if (const int basicId = UserResourceManager::getUserResItemId(cost.category)) cost.itemId = basicId;

        const auto same =
            std::ranges::find_if(parts, [&](const Cost& part) { return part.category == cost.category && part.itemId == cost.itemId; });
        if (same == parts.end()) {
            parts.push_back(cost);
            continue;
        }
        same->large += cost.large;
        if (__builtin_add_overflow(same->whole, cost.whole, &same->whole)) same->whole = INT64_MAX;
    }
    return parts;
}

}  // namespace

struct Payment::Debt {
    ~Debt() { giveBack(); }

    // After a restart the purse is the server's word, and owes nothing.
    void giveBack()
    {
        for (const Cost& cost : std::exchange(taken, {})) {
            if (!login.expired()) add(cost);
        }
    }

    Price taken;
    std::weak_ptr<const void> login = purse().getLifetime();
};

bool Payment::canAfford(const Price& price)
{
    return std::ranges::none_of(price, [](const Cost& cost) { return cost.large < 0; }) && std::ranges::all_of(summed(price), isCovered);
}

Payment Payment::take(const Price& price)
{
    Payment payment;
    if (!canAfford(price)) return payment;
    payment.debt_ = std::make_shared<Debt>();
    payment.debt_->taken = summed(price);
    for (const Cost& cost : payment.debt_->taken) subtract(cost);
    return payment;
}

void Payment::keep() const
{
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
