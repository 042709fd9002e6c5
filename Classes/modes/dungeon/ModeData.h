#pragma once

#include "battle/stage/StageModeData.h"
#include "foundation/FloatsInteger.h"
#include "items/data/Items.h"

#include <string>

/// The four games of the treasure dungeon, named after their rewards. The numbers are a level's `DungeonType`.
enum class TreasureDungeonType : int { None = 0, Gold = 4, Key = 5, Ruby = 6, Coin = 7 };

namespace DB::Struct::Renew {

/// The data on a fight, shared by the levels of boss, relic and daily dungeons.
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
    enum : int { Boss = 1, Relic = 2 };

    int DungeonType = 0;
    int DungeonGroup = 0;
    int DungeonGroupId = 0;  ///< the level whose progress it shares, and under whose id it is played
    int ItemCategory = 0;    ///< these three are the cost of one run
    int CostItemId = 0;
    int Quantity = 0;
    std::string Icon, Anim, AnimName, DetailsText;
    FloatsInteger CombatRate;

    // The player's progress.
    int ClearCount = 0;
    float BestTime = 0;  ///< seconds
};

/// One level of a daily dungeon.
struct DailyModeData : DungeonFightData {
    int DungeonId = 0;
    std::string Icon;
    FloatsInteger CombatRate;
    std::string TextAmount1, TextRate1, TextRate2, TextRate3, TextRate4, TextRate5, TextRate6, TextRate7, TextRate8;
    std::string TextDungeonInfo1, TextDungeonInfo2;

    // From its dungeon.
    int EnterLimit = 0;
    int ResetType = 0;
    std::string DungeonName, InfoIcon;
    bool isOpen = false;  ///< today

    // The player's progress, shared by all daily dungeons.
    int LastRank = 0;
    int EnterTicket = 0;
    int ExtraCount = 0;
};

/// The price of the extra treasure ticket number ExtraCount.
struct TreasureModeCostData {
    int Id = 0;
    int DungeonCode = 0;
    int ExtraCount = 0;  ///< from 1
    int ItemCategory = 0;
    int ItemId = 0;
    int Quantity = 0;
};

/// One difficulty of a treasure dungeon.
struct TreasureModeData {
    static constexpr int kInstantCostItemId = ItemId::Ruby;

    TreasureDungeonType getType() const { return TreasureDungeonType(DungeonType); }
    int getExpPercent() const { return MaxExp > 0 ? int((100LL * Exp + MaxExp - 1) / MaxExp) : 0; }

    int Id = 0;
    int DungeonId = 0;
    int Difficulty = 0;
    int ReqLevel = 0;
    int TimeLimit = 0;  ///< seconds
    int MoveSpeed = 0;  ///< this and the respawn times are in hundredths of a second
    int RespawnPoint = 0;
    int RespawnTimeMin = 0, RespawnTimeMax = 0, RespawnTimeGap = 0;
    int RewardBuffId = 0;
    int ItemCategory = 0;
    int RewardItemId = 0;
    int QuantityLimit = 0;  ///< for all targets together
    int QuantityOnce = 0;   ///< for one target, in thousandths
    float QuantityLimitBuildUp = 0;
    int QuantityOnceBuildUp = 0;
    int QuantityMax = 0;      ///< from the server
    int InstantQuantity = 0;  ///< from the server
    std::string Icon, MobSkin, Audio, ActionGuide;
    std::string DetailsText_01, DetailsText_02, DetailsText_03, TextDifficulty;
    std::string LevelUpText1, LevelUpIcon1, UnlockText;

    // From its dungeon.
    int DungeonType = 0;
    int EnterLimit = 0;
    std::string DungeonName, DungeonIcon, Motion, Background, BGM;

    // The player's progress in this dungeon.
    int Level = 1;
    int Exp = 0;
    int MaxExp = 0;
    int ClearCount = 0;
    int groupSlot = 0;  ///< 1 to 4 if among the dealt cards, otherwise 0

    // The player's data shared by all treasure dungeons.
    int Selected = 0;  ///< the id of the picked dungeon
    int EnterTicket = 0;
    int ExtraCount = 0;
    int maxExtraCount = 5;
    const TreasureModeCostData* nextExtraCost = nullptr;  ///< null until known
};

/// An order in which the four treasure dungeons are dealt.
struct TreasureModeGroupData {
    int Id = 0;
    int GroupId = 0;
    int Dungeon1 = 0, Dungeon2 = 0, Dungeon3 = 0, Dungeon4 = 0;
};

struct TreasureModeUpgradeData {
    int Id = 0;
    int Level = 0;
    int MaxExp = 0;
};

}  // namespace DB::Struct::Renew
