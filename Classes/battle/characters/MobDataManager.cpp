#include "battle/characters/MobDataManager.h"

#include "app/PlayerPrefs.h"
#include "battle/characters/RenewMobDB.h"
#include "battle/stage/PlayCounters.h"
#include "data/DataHelper.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "stats/CollectStatManager.h"
#include "stats/Stat.h"
#include "wagon/WagonController.h"

using DB::Enums::MobType;
using STAT::kFullRate;

namespace {

// A drop in the gold dungeon is worth 1.5 times the wagon's gold of five seconds.
constexpr int kDropSeconds = 5;
const FloatsInteger kDropFactor(15, -1);

int rateOf(int collectType, bool withBonus)
{
    return kFullRate + (withBonus ? CollectStatManager::getInstance()->getStatRate(collectType) : 0);
}

int storedCount(std::string_view key, int rate)
{
    return engine::clampTo<int>(std::int64_t(std::max(PlayerPrefs::getInstance()->getForKey(key, 0), 0)) * rate / kFullRate);
}

}  // namespace

const MobDataManager::MobData* MobDataManager::getMobData(MobType type, CharType kind, int mobSettingId)
{
    return DB::table<DB::RenewMobDB>().getMobData(type, mobSettingId, int(kind));
}

std::vector<const MobDataManager::MobData*> MobDataManager::getMobDataList(MobType type, int mobSettingId)
{
    return DB::table<DB::RenewMobDB>().getMobDataList(type, mobSettingId);
}

std::map<int, FloatsInteger> MobDataManager::getStats(const MobStatData& row)
{
    return {{STAT::Attack, row.AD},          {STAT::Health, row.HP},
            {STAT::AttackInterval, row.AS},  {STAT::CriticalChance, row.CR},
            {STAT::CriticalDamage, row.CD},  {STAT::SkillSpeed, row.SC},
            {STAT::SkillDamage, row.SD},     {STAT::HealthDrain, row.HD},
            {STAT::HealingReceived, row.HR}, {STAT::CriticalResistance, row.RC},
            {STAT::DamageReduction, row.RD}, {STAT::Resistance, row.RE}};
}

FloatsInteger MobDataManager::getGrowth(float factor, int level)
{
    return FloatsInteger(engine::format("%.04f", factor)).pow(std::int64_t(level));
}

FloatsInteger MobDataManager::getADFactor(const MobStatData& stat, int level, int addition)
{
    return getGrowth(stat.ADFactor, level) * (std::int64_t(stat.AD) + addition);
}

FloatsInteger MobDataManager::getHPFactor(const MobStatData& stat, int level, int addition)
{
    return getGrowth(stat.HPFactor, level) * (stat.HP + addition);
}

FloatsInteger MobDataManager::getREFactor(const MobStatData& stat, int level) { return getGrowth(stat.REFactor, level) * stat.RE; }

FloatsInteger MobDataManager::getTreasureDropGold(bool withBonus)
{
    const auto* wagon = WagonController::getInstance()->getWagonData();
    return wagon ? wagon->production(kDropSeconds) * rateOf(CollectType::Gold, withBonus) / kFullRate * kDropFactor : 0;
}

int MobDataManager::getDropKey(bool withBonus) { return storedCount(PlayCounters::kKeys, rateOf(CollectType::Key, withBonus)); }

int MobDataManager::getDropRuby(bool withBonus) { return storedCount("local.save.ruby", rateOf(CollectType::Ruby, withBonus)); }

FloatsInteger MobDataManager::getDropKCoin(bool withBonus)
{
    const FloatsInteger stored(PlayerPrefs::getInstance()->getForKey(PlayCounters::kKCoin, "0"));
    return std::max(stored, FloatsInteger::ZERO) * rateOf(CollectType::KCoin, withBonus) / kFullRate;
}
