/*
 * Decides whether and how one scene gives way to another, and creates the next one from a table of
 * creators filled by addClass(). changeScene() checks the request, may wait for the running
 * scene's curtain, and may go through Loading first. Many checks compare types by size, so the
 * order of SceneType matters.
 */
#include "scenes/KorvoSceneController.h"

#include "app/AudioManager.h"
#include "app/GameController.h"
#include "app/power_save/EcoModeController.h"
#include "engine/core/Log.h"
#include "engine/scene/Director.h"
#include "foundation/VisibleRect.h"
#include "modes/ModeType.h"
#include "net/RequestOrder.h"
#include "net/SWebSocket.h"
#include "scenes/SceneClass.h"
#include "ui/UILayers.h"

#include <array>

using namespace engine;

namespace {

using SceneType = KorvoSceneController::SceneType;

// A local static is built at first use, so addClass() can be called even while globals are being
// initialised.
auto& creators()
{
    static std::array<KorvoSceneController::Creator, KorvoSceneController::Test + 1> creators{};
    return creators;
}

// Null if there is no scene yet, or if it isn't a ControlledScene.
ControlledScene* runningScene() { return dynamic_cast<ControlledScene*>(Director::getScene()); }

}  // namespace

void KorvoSceneController::addClass(SceneType type, Creator create) { creators()[type] = create; }

void KorvoSceneController::changeScene(SceneType type, const ValueMap& data)
{
    if (type < Restart || type > Test) return log::error("there is no scene %d", int(type));
    if (type >= Prologue && runningScene() && !runningScene()->hasPlayer()) return log::info("scene %d needs a player", int(type));

    // Copies its data, as it may run only after the curtain has closed. Power-save mode is tested
    // then, and when it is on, the Loading scene is left out.
    const auto change = [this, type, data] {
        if (type >= Stage && !EcoModeController::getInstance()->isOn()) {
            ValueMap way = data;
            way[kNextScene] = int(type);
            return createScene(Loading, way);
        }
        createScene(type, data);
    };
    if (type >= Tutorial && runningScene()) return runningScene()->leaveBehindCurtain(change);
    change();
}

void KorvoSceneController::createScene(SceneType type, const ValueMap& data)
{
    // Comes first, so that a change still waiting behind the old scene's curtain is dropped.
    if (auto* running = runningScene()) running->markReplaced();
    GameController::getInstance()->initGameState();
    type_ = type;
    // The type needs a creator from addClass() by now.
    Director::changeScene(creators()[type](type, data));
}

int KorvoSceneController::getPlayModeType() const
{
    constexpr ModeType kModes[] = {ModeType::Stage,        ModeType::BossDungeon,  ModeType::RelicDungeon, ModeType::TreasureDungeon,
                                   ModeType::DailyDungeon, ModeType::BattleLeague, ModeType::Tower,        ModeType::WorldBoss};
    // kModes must follow the order of SceneType from Stage to WorldBoss: Stage + 1 gives entry 1,
    // BossDungeon.
    return type_ >= Stage && type_ <= WorldBoss ? int(kModes[type_ - Stage]) : 0;
}

Size KorvoSceneController::getScreenSize(SceneType type) { return type < Prologue ? VisibleRect::getVisibleRect().size() : kDesignSize; }

void KorvoSceneController::closeApp()
{
    RequestOrder::getInstance()->sendAll();
    GameController::getInstance()->holdPlay();
    GameController::getInstance()->setGameState(GameState::Running, 0);
    AudioManager::getInstance()->pause();  // the process may continue after the game
    SWebSocket::getInstance()->hangUp();
    Director::startFrames();  // the requests above are sent in the last frame, even from the background
    Director::end();
}
