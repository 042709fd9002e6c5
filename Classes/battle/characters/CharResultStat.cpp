#include "battle/characters/CharResultStat.h"

#include "battle/characters/CharBaseStat.h"
#include "battle/characters/CharBattleStat.h"

#include <algorithm>

using STAT::kFullRate;

void CharResultStat::changeStat(STAT::Group group, int type, FloatsInteger value, bool)
{
    if (!isMultiplied(type) && !isSummed(type)) return;
    const bool isBase = group == STAT::Group::CharBase;
    setStatValue(type, resultValue(type, isBase ? value : getCharOwner()->getBaseStat()->getStatValue(type),
                                   isBase ? getCharOwner()->getBattleStat()->getStatValue(type) : value));
}

FloatsInteger CharResultStat::resultValue(int type, FloatsInteger base, FloatsInteger battle)
{
    const auto capped = [](FloatsInteger rate) { return std::clamp(rate, FloatsInteger::ZERO, FloatsInteger(9500)); };
    switch (type) {
        case STAT::AttackInterval:
            return battle < 1 ? base : base / battle;
        case STAT::DamageReduction:
            return capped(kFullRate - (kFullRate - base) * (kFullRate - battle) / kFullRate);
        case STAT::Resistance:
            return capped(base + battle);
        default:
            return isSummed(type) ? base + battle : battle <= 0 ? base : base * battle;
    }
}
