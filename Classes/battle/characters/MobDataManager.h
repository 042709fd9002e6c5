#pragma once

#include "battle/characters/MobData.h"
#include "foundation/FloatsInteger.h"
#include "foundation/ObjectTypes.h"
#include "foundation/Singleton.h"

#include <map>
#include <vector>

/// Look-ups and formulas for monsters, their growth, and the drops of the treasure dungeons. The rows are valid until a restart.
class MobDataManager : public Singleton<MobDataManager> {
public:
    using MobData = DB::Struct::Renew::MobData;
    using MobStatData = DB::Struct::Renew::MobStatData;

    static const MobData* getMobData(DB::Enums::MobType type, CharType kind, int mobSettingId);  ///< null if none; otherwise has its Stat
    static std::vector<const MobData*> getMobDataList(DB::Enums::MobType type, int mobSettingId);

    static std::map<int, FloatsInteger> getStats(const MobStatData& row);  ///< by STAT::Type, without any growth

    // factor ^ level × (base + addition). Attack and health of zone Z have the level Z + kLevelsAhead.
    static constexpr int kLevelsAhead = 10;
    static FloatsInteger getADFactor(const MobStatData& stat, int level, int addition = 0);
    static FloatsInteger getHPFactor(const MobStatData& stat, int level, int addition = 0);
    static FloatsInteger getREFactor(const MobStatData& stat, int level);
    static FloatsInteger getGrowth(float factor, int level);  ///< the factor is rounded to four decimals

    // The bonus is that of the collection.
    static FloatsInteger getTreasureDropGold(bool withBonus);  ///< for one drop
    static int getDropKey(bool withBonus);                     ///< these three are collected but not yet reported
    static int getDropRuby(bool withBonus);
    static FloatsInteger getDropKCoin(bool withBonus);
};
