#include "wagon/WagonData.h"

#include <algorithm>
#include <cmath>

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

WagonInfoData WagonInfoData::afterNextStep() const
{
    WagonInfoData next = *this;
    if (isUpgradeReady()) {
        next.LevelData = LevelData->NextLevel;
        next.Grade = next.LevelData->Grade;
        next.BuildUp = 1;
    } else {
        ++next.BuildUp;
    }
    return next;
}

float WagonInfoData::buildUpPercent() const
{
    if (!LevelData) return 0;
    if (isTopGrade() || isUpgradeReady()) return 100;
    return std::ceil(float(BuildUp - 1) * 100 / float(std::max(LevelData->NextLevel->ReqBuildUp - 1, 1)));
}

}  // namespace DB::Struct
