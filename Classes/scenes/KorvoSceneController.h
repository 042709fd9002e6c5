#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Value.h"
#include "foundation/Singleton.h"

namespace engine {
class Scene;
}

/// Changes scenes, and knows which one the game is in.
class KorvoSceneController : public Singleton<KorvoSceneController> {
public:
    enum SceneType : int {
        Restart = 1,
        Loading,
        GameStateCheck,
        LanguageChoice,
        Download,
        Logo,
        Splash,
        Maintenance,
        Initialise,
        Prologue,
        Tutorial,
        Stage,
        BossDungeon,
        RelicDungeon,
        TreasureDungeon,
        DailyDungeon,
        BattleLeague,
        Tower,
        WorldBoss,
        Test
    };

    /// From the tutorial up, the curtain closes first, and a play scene is reached through the loading scene.
    /// The others come in the next frame, and win over a change that still waits for the curtain. The data is for the new scene.
    /// A wish for the prologue or beyond is dropped while no player is loaded: it is a late one, of the session before.
    void changeScene(SceneType type, const engine::ValueMap& data = {});
    static void closeApp();

    using Creator = engine::Scene* (*)(SceneType type, const engine::ValueMap& data);
    static void addClass(SceneType type, Creator create);  ///< from SceneClass.h

    SceneType getPlaySceneType() const { return type_; }     ///< of the scene made last
    void setPlaySceneType(SceneType type) { type_ = type; }  ///< for tests that bring a scene of their own
    bool IsPlayScene() const { return type_ >= Stage; }
    int getPlayModeType() const;                        ///< the ModeType of a play scene; 0 outside
    static engine::Size getScreenSize(SceneType type);  ///< of the interface's layers

private:
    friend class KorvoSceneLoading;
    static constexpr const char* kNextScene = "NextScene";  // in the loading scene's data

    void createScene(SceneType type, const engine::ValueMap& data);  ///< it replaces the running one in the next frame

    SceneType type_ = {};
};
