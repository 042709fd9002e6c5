#include "items/data/OwedRewards.h"

#include "items/data/ItemCreator.h"
#include "items/data/UserResourceManager.h"

struct OwedRewards::Debt {
    Debt() = default;
    Debt(const Debt&) = delete;
    Debt& operator=(const Debt&) = delete;
    ~Debt() { ItemCreator::createItem(take()); }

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
