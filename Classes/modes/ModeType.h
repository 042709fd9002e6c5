#pragma once

/// The modes of play. Parameter maps and requests use these numbers.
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
