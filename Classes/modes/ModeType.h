#pragma once

/// The ways to play. The numbers travel in parameter maps and requests.
enum class ModeType : int {
    None = 0,
    Stage = 1,
    TreasureDungeon = 2,
    BossDungeon = 3,
    DailyDungeon = 5,
    RelicDungeon = 6,
    BattleLeague = 7,
    Tower = 8,
    WorldBoss = 9,
};
