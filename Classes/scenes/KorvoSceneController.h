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

    /// From the tutorial on, the curtain closes first, and a play scene is reached through the loading scene.
    /// Other scenes come in the next frame, and replace a change that is still waiting for the curtain. The data is for the new scene.
    /// While no player is loaded, a change to the prologue or a later scene is ignored: it is left over from the previous session.
    void changeScene(SceneType type, const engine::ValueMap& data = {});
    static void closeApp();

    using Creator = engine::Scene* (*)(SceneType type, const engine::ValueMap& data);
    static void addClass(SceneType type, Creator create);  ///< from SceneClass.h

    SceneType getPlaySceneType() const { return type_; }     ///< of the last scene that was created
    void setPlaySceneType(SceneType type) { type_ = type; }  ///< for tests that bring their own scene
    bool IsPlayScene() const { return type_ >= Stage; }
    int getPlayModeType() const;                        ///< the ModeType of a play scene; otherwise 0
    static engine::Size getScreenSize(SceneType type);  ///< of the interface's layers

private:
    friend class KorvoSceneLoading;
    static constexpr const char* kNextScene = "NextScene";  // in the loading scene's data

    void createScene(SceneType type, const engine::ValueMap& data);  ///< replaces the running scene in the next frame

    SceneType type_ = {};
};
