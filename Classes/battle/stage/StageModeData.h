#pragma once

namespace DB::Struct::Renew {

/// One zone of the stage. The table has a thousand; each stands for one of the endless zone numbers at a time.
struct StageModeData {
    int Id = 0;
    int Zone = 0;     ///< in the table: 1 to 1000
    int ZoneNum = 0;  ///< as the player counts it
    int ZoneSettingId = 0;
    int MobSettingId = 0;
    int WaveADRate = 0;
    int WaveHPRate = 0;
    int GoldBuffCost = 0;
    int StageCount = 10;  ///< waves before the boss

    // The player's progress.
    int ClearZone = 0;
    int TotalCount = 0;
    int PlayCount = 0;
    int MaxStage = 1;
};

}  // namespace DB::Struct::Renew
