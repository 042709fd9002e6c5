#include "items/data/OwedRewards.h"

#include "app/Reset.h"
#include "items/data/ItemCreator.h"

namespace {

/// After a restart the server tells the purse anew, perhaps another player's.
int restarts = 0;
const ResetAtRestart reset(Reset::Connection, [] { ++restarts; });

}  // namespace

struct OwedRewards::Debt {
    Debt() = default;
    Debt(const Debt&) = delete;
    Debt& operator=(const Debt&) = delete;
    ~Debt()
    {
        if (madeAt == restarts) ItemCreator::createItem(rewards);
    }

    RewardList rewards;
    const int madeAt = restarts;
};

void OwedRewards::add(const RewardList& rewards)
{
    if (rewards.empty()) return;
    if (!debt_) debt_ = std::make_shared<Debt>();
    debt_->rewards.add(rewards);
}

RewardList OwedRewards::take() const { return debt_ ? std::exchange(debt_->rewards, {}) : RewardList(); }

bool OwedRewards::empty() const { return get().empty(); }

const RewardList& OwedRewards::get() const
{
    static const RewardList none;
    return debt_ ? debt_->rewards : none;
}
