#pragma once

#include "battle/stage/StageModeData.h"

#include <string>

namespace DB::Struct::Renew {

/// What the levels of the boss, relic and daily dungeons share: the fight.
struct DungeonFightData {
    int Id = 0;
    int Zone = 0;  ///< the monsters are as strong as in this zone
    int Rank = 0;  ///< from 1
    int MobSettingId = 0;
    int ZoneSettingId = 0;
    int BattleTime = 0;  ///< seconds
    int WeakTime = 0;    ///< seconds of fever
    int DropCode = 0;
    std::string TextDifficulty;
    const ZoneSetData* setting = nullptr;  ///< may be null
};

/// One level of a boss or relic dungeon.
struct BossModeData : DungeonFightData {
    int DungeonType = 0;  ///< 1 boss, 2 relic
    int DungeonGroup = 0;
};

}  // namespace DB::Struct::Renew
