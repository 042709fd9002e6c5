#pragma once

#include "foundation/Singleton.h"
#include "items/data/RewardList.h"

/// What the last purchase with mileage has brought, until its popup shows it.
class RewardItemManager : public Singleton<RewardItemManager> {
public:
    void addReward(int category, int itemId, const std::string& quantity, int id) { rewards_.add(category, itemId, quantity, id); }
    const RewardList& getRewardList() const { return rewards_; }
    void clearReward() { rewards_.clear(); }

    void dailyReset() { clearReward(); }

private:
    RewardList rewards_;
};
