#pragma once

#include "foundation/FloatsInteger.h"

#include <string>

namespace DB::Struct {

/// One grade of the wagon.
struct WagonLevelData {
    int Id = 0;
    int Grade = 0;
    int ReqBuildUp = 0;   ///< build-up that the previous grade must have reached
    int GenSecLimit = 0;  ///< how many seconds' gold it can hold
    FloatsInteger BasicValue;
    FloatsInteger BuildUpValue;
    FloatsInteger Cost;  ///< wood for reaching this grade; each build-up in it costs this times its level
    const WagonLevelData* NextLevel = nullptr;

    FloatsInteger stepGold(int buildUp) const { return BasicValue + BuildUpValue * buildUp; }
};

/// The player's wagon. All its figures are zero if there is no level row.
struct WagonInfoData {
    int Id = 0;
    int GoldGenSec = 0;  ///< the gold comes in steps, this many seconds apart
    int BuildUp = 1;
    int Grade = 1;
    int MaxGrade = 1;
    std::string TimeUpdate = "0";  ///< the server's time of the last collection
    const WagonLevelData* LevelData = nullptr;

    FloatsInteger stepGold() const { return LevelData ? LevelData->stepGold(BuildUp) : 0; }
    FloatsInteger production(std::int64_t seconds) const;  ///< in whole steps, up to the capacity
    FloatsInteger capacity() const { return LevelData ? production(LevelData->GenSecLimit) : 0; }
    float fillPercent(const FloatsInteger& gold) const;  ///< 0 to 100

    bool isTopGrade() const { return !LevelData || !LevelData->NextLevel; }
    bool isUpgradeReady() const { return !isTopGrade() && BuildUp >= LevelData->NextLevel->ReqBuildUp; }
    FloatsInteger nextStepCost() const;  ///< wood for the grade-up when it is ready, else for the next build-up
    WagonInfoData afterNextStep() const;
    float buildUpPercent() const;  ///< progress towards the next grade
};

}  // namespace DB::Struct
