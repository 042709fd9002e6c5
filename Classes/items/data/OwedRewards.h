#pragma once

#include <memory>

class FloatsInteger;
class RewardList;

/// Rewards that the server has paid and the player has not received yet. Copies share them. Whoever takes them grants them, as
/// PopupCreator::createRewardPopup() does; what nobody takes is granted when the last copy goes.
class OwedRewards {
public:
    OwedRewards();

    void add(const RewardList& rewards) const;
    RewardList take() const;        ///< once; from then on there are none
    const RewardList& get() const;  ///< to show them before they are taken

    /// How much is owed of a thing by now, or of one record of it. What the server tells of the player's things holds it already.
    static FloatsInteger sumOf(int category, int itemId, int recordId = 0);

private:
    struct Debt;
    std::shared_ptr<Debt> debt_;
};
