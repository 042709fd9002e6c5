#pragma once

#include "battle/characters/MobData.h"
#include "foundation/FloatsInteger.h"
#include "foundation/ObjectTypes.h"
#include "foundation/Singleton.h"

#include <map>
#include <vector>

/// What the game asks about monsters, their growth, and the drops of the treasure dungeons. The rows last until a restart.
class MobDataManager : public Singleton<MobDataManager> {
public:
    using MobData = DB::Struct::Renew::MobData;
    using MobStatData = DB::Struct::Renew::MobStatData;

    static const MobData* getMobData(DB::Enums::MobType type, CharType kind, int mobSettingId);  ///< null for none; it has its Stat
    static std::vector<const MobData*> getMobDataList(DB::Enums::MobType type, int mobSettingId);

    static std::map<int, FloatsInteger> getStats(const MobStatData& row);  ///< by STAT::Type, without any growth

    // factor ^ level × (base + addition). Attack and health of zone Z have the level Z + kLevelsAhead.
    static constexpr int kLevelsAhead = 10;
    static FloatsInteger getADFactor(const MobStatData& stat, int level, int addition = 0);
    static FloatsInteger getHPFactor(const MobStatData& stat, int level, int addition = 0);
    static FloatsInteger getREFactor(const MobStatData& stat, int level);
    static FloatsInteger getGrowth(float factor, int level);  ///< the factor counts with four decimals

    // The bonus is the collection's.
    static FloatsInteger getTreasureDropGold(bool withBonus);  ///< of one drop
    static int getDropKey(bool withBonus);                     ///< these three: collected and not yet reported
    static int getDropRuby(bool withBonus);
    static FloatsInteger getDropKCoin(bool withBonus);
};
