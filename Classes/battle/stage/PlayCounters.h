#pragma once

#include <string_view>

/// The preferences with the counters of a play, until its end reports them to the server.
namespace PlayCounters {

struct Kills {
    std::string_view normal, elite, boss;
};

inline constexpr std::string_view kStagePlayId = "local.save.stage.play.id";  ///< 0 if no play is open
inline constexpr std::string_view kStageCount = "local.save.stage.count";     ///< waves won; 1 for a defeated boss
inline constexpr Kills kStageKills = {"local.save.kill.normal.mob", "local.save.kill.elite.mob", "local.save.kill.boss.mob"};
inline constexpr std::string_view kStageReport = "local.save.stage.report";  ///< an end that was sent but not yet answered

inline constexpr std::string_view kDungeonPlayId = "local.save.dungeon.play.id";
inline constexpr std::string_view kDungeonCount = "local.save.dungeon.count";
inline constexpr Kills kDungeonKills = {"local.save.dungeon.kill.normal.mob", "local.save.dungeon.kill.elite.mob",
                                        "local.save.dungeon.kill.boss.mob"};
inline constexpr std::string_view kDungeonRuns = "DungeonBeginValue";  ///< the number of runs paid for
inline constexpr std::string_view kDungeonCost = "local.save.dungeon.play.cost";
inline constexpr std::string_view kTreasureGold = "local.save.dungeon.gold";     ///< a large number, as a text
inline constexpr std::string_view kTreasureCount = "local.save.dungeon.reward";  ///< keys, rubies or kcoin

inline constexpr std::string_view kPlayTime = "local.save.playtime";  ///< seconds
inline constexpr std::string_view kKeys = "local.save.dungeonkey";
inline constexpr std::string_view kWoodTimes = "local.save.wood_times";

// Large numbers, as texts.
inline constexpr std::string_view kWood = "local.save.wood";
inline constexpr std::string_view kKCoin = "local.save.kcoin";
inline constexpr std::string_view kGold = "local.save.gold";

}  // namespace PlayCounters
