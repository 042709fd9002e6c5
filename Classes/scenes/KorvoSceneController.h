#pragma once

#include "engine/core/Value.h"
#include "foundation/Singleton.h"

/// Changes scenes, and knows which one the game is in.
class KorvoSceneController : public Singleton<KorvoSceneController> {
public:
    enum SceneType : int {
        Restart = 1, Loading, GameStateCheck, LanguageChoice, Download, Logo, Splash, Maintenance, Initialise, Prologue,
        Tutorial, Stage, BossDungeon, RelicDungeon, TreasureDungeon, DailyDungeon, BattleLeague, Tower, WorldBoss, Test
    };

    void changeScene(SceneType type, const engine::ValueMap& data = {});   ///< the data is for the new scene
    SceneType getPlaySceneType() const { return type_; }                   ///< of the scene made last
    void setPlaySceneType(SceneType type) { type_ = type; }                ///< for tests that bring a scene of their own
    bool IsPlayScene() const { return type_ >= Stage; }
    int getPlayModeType() const;                                           ///< the ModeType of a play scene; 0 outside
    static void closeApp();

private:
    SceneType type_ = {};
};
