#pragma once

#include "scenes/play/KorvoScenePlay.h"

// The play scenes beside the stage.

class KorvoSceneBoss : public KorvoScenePlay {
public:
    KorvoSceneBoss() : KorvoScenePlay({.cache = "dungeon", .composer = "SetUIBossComponent", .battle = "UIBattleDungeonComponent"}) {}
};

/// The relic dungeon is fought like a boss.
class KorvoSceneArtifact : public KorvoSceneBoss {};

class KorvoSceneTreasure : public KorvoScenePlay {
public:
    KorvoSceneTreasure() : KorvoScenePlay({.cache = "treasure", .composer = "SetUITreasureComponent", .dungeonObjects = true}) {}
};

class KorvoSceneDaily : public KorvoScenePlay {
public:
    KorvoSceneDaily() : KorvoScenePlay({.cache = "dungeon", .composer = "SetUIDailyComponent", .battle = "UIBattleDungeonComponent"}) {}
};

class KorvoSceneBattleLeague : public KorvoScenePlay {
public:
    KorvoSceneBattleLeague()
        : KorvoScenePlay({.cache = "battleleague",
                          .composer = "SetUIBattleLeagueComponent",
                          .battle = "UIBattleLeagueComponent",
                          .menuContent = 81000})
    {
    }
};

class KorvoSceneTower : public KorvoScenePlay {
public:
    KorvoSceneTower()
        : KorvoScenePlay({.cache = "dungeon", .composer = "SetUITowerComponent", .battle = "UITowerComponent", .menuContent = 35000})
    {
    }
};

class KorvoSceneWorldBoss : public KorvoScenePlay {
public:
    KorvoSceneWorldBoss() : KorvoScenePlay({.cache = "worldboss", .composer = "SetUIWorldBossComponent", .battle = "UIWorldBossComponent"})
    {
    }
};
