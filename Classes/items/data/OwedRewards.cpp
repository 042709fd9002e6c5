/*
 * Keeps rewards in a debt that all copies share, until they are taken once or the last copy goes
 * and grants them. Every living debt is listed in one set, which is how sumOf() finds what is
 * still owed. Debts from before a restart pay out nothing.
 */
#include "items/data/OwedRewards.h"

#include "items/data/ItemCreator.h"
#include "items/data/UserResourceManager.h"

#include <set>

struct OwedRewards::Debt {
    static std::set<const Debt*>& all()
    {
        static auto* debts = new std::set<const Debt*>;  // never destroyed, because the last debt may outlive everything else
        return *debts;
    }

    Debt() { all().insert(this); }
    Debt(const Debt&) = delete;
    Debt& operator=(const Debt&) = delete;
    ~Debt()
    {
        // take() empties the debt before createItem() runs, so sumOf() no longer counts these
        // rewards while they are being granted.
        ItemCreator::createItem(take());
        all().erase(this);
    }

    /// After a restart the purse comes from the server, and already contains them.
    bool isSettled() const { return login.expired(); }

    RewardList take()
    {
        // Emptied even if the debt is settled, so a second call finds nothing.
        const RewardList taken = std::exchange(rewards, {});
        return isSettled() ? RewardList() : taken;
    }

    RewardList rewards;
    std::weak_ptr<const void> login = UserResourceManager::getInstance()->getLifetime();
};

OwedRewards::OwedRewards() : debt_(std::make_shared<Debt>()) {}

void OwedRewards::add(const RewardList& rewards) const { debt_->rewards.add(rewards); }

RewardList OwedRewards::take() const { return debt_->take(); }

const RewardList& OwedRewards::get() const { return debt_->rewards; }

FloatsInteger OwedRewards::sumOf(int category, int itemId, int recordId)
{
    FloatsInteger sum;
    for (const Debt* debt : Debt::all()) {
        if (debt->isSettled()) continue;
        for (const auto& reward : debt->rewards.entries()) {
            // Record 0 matches all records: 3 owed in one debt and 4 in another make 7.
            const bool isMeant = reward.ItemCategory == category && reward.ItemId == itemId && (recordId == 0 || reward.Id == recordId);
            if (isMeant) sum += FloatsInteger(reward.Quantity);
        }
    }
    return sum;
}
