#pragma once

#include "battle/characters/CharStatInterface.h"

/// The combined buffs on a character: a factor for each multiplied stat (0 if there is none), a sum for the others.
class CharBattleStat : public CharStatInterface, public STAT::ReloadDelegate {
public:
    CharBattleStat() : CharStatInterface(STAT::Group::Battle) {}

    void reloadStat(STAT::Container* container) override;
    void releaseStat(STAT::Container* container) override;

    // Bonuses without a container. If `add` is false, a bonus that was added is removed.
    void changeStat(STAT::Group group, int type, FloatsInteger value, bool add) override;
    void multiTowerStat(int type, FloatsInteger rate, bool add) { changeStat(getGroup(), type, rate, add); }

    void setUIBTSDelegate(HeroBTSUIDelegate* icons);  ///< also shows the existing buffs
    HeroBTSUIDelegate* getUIBTSDelegate() const { return icons_.get(); }
    void resetStatValue() override;

private:
    using Bonuses = std::vector<std::pair<int, FloatsInteger>>;
    struct Applied {
        BTSContainer* container;  // releases itself before it is destroyed
        Bonuses bonuses;
    };

    void recompute(const Bonuses& changed);

    std::vector<Applied> applied_;
    Bonuses loose_;
    engine::Weak<HeroBTSUIDelegate> icons_;
};
