#pragma once

#include <string>

namespace DB::Struct::Renew {

/// A zone's name, music and look. Dungeons and the tower use these too.
struct ZoneSetData {
    int Id = 0;
    int AppearType = 0;
    std::string ZoneName;  ///< key of its text
    std::string Background;
    std::string BGM;
    std::string SkinZoneTitle;
};

/// The reward for defeating a zone's boss, paid once.
struct ZoneRewardData {
    int Id = 0;
    int Zone = 0;  ///< a zone number; among the repeating rewards, a place from 1 to 100
    int ItemCategory = 0;
    int RewardItemId = 0;
    int Quantity = 0;
    int AdReward = 0;
};

struct StageDropCodeData {
    int ZoneNum = 0;
    int DropCode = 0;
};

/// One zone of the stage. The table has a thousand; each represents one of the endless zone numbers at a time.
struct StageModeData {
    int Id = 0;
    int Zone = 0;     ///< in the table: 1 to 1000
    int ZoneNum = 0;  ///< the number shown to the player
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

    // Null if the content has none.
    const ZoneSetData* setting = nullptr;
    const ZoneRewardData* reward = nullptr;  ///< for the last requested zone number
};

}  // namespace DB::Struct::Renew
