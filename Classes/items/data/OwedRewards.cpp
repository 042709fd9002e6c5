#include "items/data/OwedRewards.h"

#include "items/data/ItemCreator.h"
#include "items/data/UserResourceManager.h"

#include <set>

namespace {

auto& allDebts()
{
    static auto* debts = new std::set<const RewardList*>;  // the last may go after all else
    return *debts;
}

}  // namespace

struct OwedRewards::Debt {
    Debt() { allDebts().insert(&rewards); }
    Debt(const Debt&) = delete;
    Debt& operator=(const Debt&) = delete;
    ~Debt()
    {
        ItemCreator::createItem(take());
        allDebts().erase(&rewards);
    }

    /// After a restart the purse is the server's word, and holds them already.
    RewardList take()
    {
        const RewardList taken = std::exchange(rewards, {});
        return login.expired() ? RewardList() : taken;
    }

    RewardList rewards;
    std::weak_ptr<const void> login = UserResourceManager::getInstance()->getLifetime();
};

OwedRewards::OwedRewards() : debt_(std::make_shared<Debt>()) {}

void OwedRewards::add(const RewardList& rewards) const { debt_->rewards.add(rewards); }

RewardList OwedRewards::take() const { return debt_->take(); }

const RewardList& OwedRewards::get() const { return debt_->rewards; }

FloatsInteger OwedRewards::sumOf(int category, int itemId)
{
    FloatsInteger sum;
    for (const RewardList* debt : allDebts()) {
        for (const auto& reward : debt->entries())
            if (reward.ItemCategory == category && reward.ItemId == itemId) sum = sum + FloatsInteger(reward.Quantity);
    }
    return sum;
}
