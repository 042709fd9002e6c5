#include "wagon/WagonData.h"

#include <algorithm>

namespace DB::Struct {

FloatsInteger WagonInfoData::production(std::int64_t seconds) const
{
    if (!LevelData || GoldGenSec <= 0 || seconds <= 0) return {};
    return stepGold() * (std::min<std::int64_t>(seconds, LevelData->GenSecLimit) / GoldGenSec);
}

float WagonInfoData::fillPercent(const FloatsInteger& gold) const
{
    return float(std::clamp((gold / capacity() * 100).toDouble(), 0.0, 100.0));
}

FloatsInteger WagonInfoData::nextStepCost() const
{
    if (!LevelData) return {};
    return isUpgradeReady() ? LevelData->NextLevel->Cost : LevelData->Cost * (BuildUp + 1);
}

}  // namespace DB::Struct
