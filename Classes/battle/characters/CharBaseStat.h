#pragma once

#include "battle/characters/CharStatInterface.h"

/// A character's own stats: a hero's totals, or those that the spawner has calculated for a monster.
class CharBaseStat : public CharStatInterface {
public:
    CharBaseStat() : CharStatInterface(STAT::Group::CharBase) {}

    template <class Map = Stats>
    void initStat(const Map& stats)
    {
        for (const auto& [type, value] : stats) setStatValue(type, value);
    }
    void linkHeroClass(STAT::SetStatDelegate* hero);  ///< follows its changes until the reset

    void changeStat(STAT::Group group, int type, FloatsInteger value, bool add) override;
    void resetStatValue() override;

private:
    STAT::SetStatDelegate* hero_ = nullptr;
    std::weak_ptr<void> heroLife_;
};
