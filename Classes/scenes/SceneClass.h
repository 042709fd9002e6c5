#pragma once

#include "engine/scene/Scene.h"
#include "scenes/KorvoSceneController.h"

/// What the controller needs from the running scene.
class ControlledScene {
public:
    virtual ~ControlledScene() = default;
    virtual bool hasPlayer() const = 0;  ///< the tables and the player's data are loaded
    virtual void leaveBehindCurtain(engine::Callback<void()> change) = 0;
    virtual void markReplaced() = 0;
};

/// A scene registers itself in its own source file: const SceneClass<KorvoSceneLogo> sceneClass(KorvoSceneController::Logo);
template <class T>
struct SceneClass {
    explicit SceneClass(KorvoSceneController::SceneType type)
    {
        KorvoSceneController::addClass(type, [](KorvoSceneController::SceneType type, const engine::ValueMap& data) -> engine::Scene* {
            return engine::make<T>(type, data);
        });
    }
};
