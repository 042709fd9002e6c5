#include "scenes/KorvoSceneController.h"

#include "app/GameController.h"
#include "engine/core/Pending.h"
#include "engine/scene/Director.h"

void KorvoSceneController::changeScene(SceneType type, const engine::ValueMap&)
{
    type_ = type;
    PENDING("the scenes themselves, the curtain and the way through the loading scene");
}

int KorvoSceneController::getPlayModeType() const
{
    constexpr int kModes[] = {1, 3, 6, 2, 5, 7, 8, 9};   // from the stage to the world boss
    return type_ >= Stage && type_ <= WorldBoss ? kModes[type_ - Stage] : 0;
}

void KorvoSceneController::closeApp()
{
    GameController::getInstance()->holdPlay();
    GameController::getInstance()->setGameState(GameState::Running, 0);
    engine::Director::end();
}
