#include "menu/MenuIds.h"
#include "scenes/play/KorvoScenePlay.h"

// The other play scenes. Each returns to the page from which it was entered.

class KorvoSceneBoss : public KorvoScenePlay {
public:
    explicit KorvoSceneBoss(int menuContent = MainMenu::BossDungeon)
        : KorvoScenePlay(
              {.cache = "dungeon", .composer = "SetUIBossComponent", .battle = "UIBattleDungeonComponent", .menuContent = menuContent})
    {
    }
};

/// The relic dungeon is fought like a boss.
class KorvoSceneArtifact : public KorvoSceneBoss {
public:
    KorvoSceneArtifact() : KorvoSceneBoss(MainMenu::RelicDungeon) {}
};

class KorvoSceneTreasure : public KorvoScenePlay {
public:
    KorvoSceneTreasure()
        : KorvoScenePlay(
              {.cache = "treasure", .composer = "SetUITreasureComponent", .dungeonObjects = true, .menuContent = MainMenu::TreasureDungeon})
    {
    }
};

class KorvoSceneDaily : public KorvoScenePlay {
public:
    KorvoSceneDaily()
        : KorvoScenePlay({.cache = "dungeon",
                          .composer = "SetUIDailyComponent",
                          .battle = "UIBattleDungeonComponent",
                          .menuContent = MainMenu::DailyDungeon})
    {
    }
};

class KorvoSceneBattleLeague : public KorvoScenePlay {
public:
    KorvoSceneBattleLeague()
        : KorvoScenePlay({.cache = "battleleague",
                          .composer = "SetUIBattleLeagueComponent",
                          .battle = "UIBattleLeagueComponent",
                          .menuContent = MainMenu::BattleLeague})
    {
    }
};

class KorvoSceneTower : public KorvoScenePlay {
public:
    KorvoSceneTower()
        : KorvoScenePlay(
              {.cache = "dungeon", .composer = "SetUITowerComponent", .battle = "UITowerComponent", .menuContent = MainMenu::Tower})
    {
    }
};

class KorvoSceneWorldBoss : public KorvoScenePlay {
public:
    KorvoSceneWorldBoss() : KorvoScenePlay({.cache = "worldboss", .composer = "SetUIWorldBossComponent", .battle = "UIWorldBossComponent"})
    {
    }
};

namespace {

const SceneClass<KorvoSceneBoss> bossClass(KorvoSceneController::BossDungeon);
const SceneClass<KorvoSceneArtifact> artifactClass(KorvoSceneController::RelicDungeon);
const SceneClass<KorvoSceneTreasure> treasureClass(KorvoSceneController::TreasureDungeon);
const SceneClass<KorvoSceneDaily> dailyClass(KorvoSceneController::DailyDungeon);
const SceneClass<KorvoSceneBattleLeague> leagueClass(KorvoSceneController::BattleLeague);
const SceneClass<KorvoSceneTower> towerClass(KorvoSceneController::Tower);
const SceneClass<KorvoSceneWorldBoss> worldBossClass(KorvoSceneController::WorldBoss);

}  // namespace
