#pragma once

#include <memory>

class FloatsInteger;
class RewardList;

/// Rewards that the server has paid and the player has not received yet. Copies share them. The code that takes them has to grant them, as
/// PopupCreator::createRewardPopup() does; what nobody takes is granted when the last copy is destroyed.
class OwedRewards {
public:
    OwedRewards();

    void add(const RewardList& rewards) const;
    RewardList take() const;        ///< only once; afterwards there are none
    const RewardList& get() const;  ///< to show them before they are taken

    /// How much of a thing, or of one record of it, is owed right now. The server's counts already include it.
    static FloatsInteger sumOf(int category, int itemId, int recordId = 0);

private:
    struct Debt;
    std::shared_ptr<Debt> debt_;
};
