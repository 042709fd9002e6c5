#pragma once

#include "battle/characters/CharStatInterface.h"

/// The buffs that act on a character, together: a factor for each multiplied stat (0 without any), a sum for the others.
class CharBattleStat : public CharStatInterface, public STAT::ReloadDelegate {
public:
    CharBattleStat() : CharStatInterface(STAT::Group::Battle) {}

    void reloadStat(STAT::Container* container) override;
    void releaseStat(STAT::Container* container) override;

    // Bonuses that belong to no container. Without `add`, one that was added is taken back.
    void changeStat(STAT::Group group, int type, FloatsInteger value, bool add) override;
    void multiTowerStat(int type, FloatsInteger rate, bool add) { changeStat(getGroup(), type, rate, add); }

    void setUIBTSDelegate(HeroBTSUIDelegate* icons);  ///< it hears at once of the buffs that act already
    HeroBTSUIDelegate* getUIBTSDelegate() const { return icons_.get(); }
    void resetStatValue() override;

private:
    using Bonuses = std::vector<std::pair<int, FloatsInteger>>;
    struct Applied {
        BTSContainer* container;  // releases itself before it goes
        Bonuses bonuses;
    };

    void recompute(const Bonuses& changed);

    std::vector<Applied> applied_;
    Bonuses loose_;
    engine::Weak<HeroBTSUIDelegate> icons_;
};
