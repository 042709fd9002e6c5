#pragma once

#include <memory>

class RewardList;

/// Rewards that the server has paid and the player has not received yet. Copies share them. Whoever takes them grants them, as
/// PopupCreator::createRewardPopup() does; what nobody takes is granted when the last copy goes.
class OwedRewards {
public:
    void add(const RewardList& rewards);
    RewardList take() const;  ///< once; from then on it is empty

    bool empty() const;
    const RewardList& get() const;  ///< to show them before they are taken

private:
    struct Debt;
    std::shared_ptr<Debt> debt_;
};
