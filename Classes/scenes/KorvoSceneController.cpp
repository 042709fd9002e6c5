#include "scenes/KorvoSceneController.h"

#include "app/GameController.h"
#include "app/power_save/EcoModeController.h"
#include "debug/test_scene/KorvoSceneTest.h"
#include "engine/core/Log.h"
#include "engine/scene/Director.h"
#include "foundation/VisibleRect.h"
#include "scenes/boot/KorvoSceneInitialize.h"
#include "scenes/boot/KorvoSceneLanguage.h"
#include "scenes/boot/KorvoSceneLogo.h"
#include "scenes/boot/KorvoSceneMaintenance.h"
#include "scenes/boot/KorvoScenePrologue.h"
#include "scenes/boot/KorvoSceneRestart.h"
#include "scenes/boot/KorvoSceneSplash.h"
#include "scenes/download/KorvoSceneDownload.h"
#include "scenes/play/KorvoSceneLoading.h"
#include "scenes/play/KorvoSceneStage.h"
#include "scenes/play/ModeScenes.h"

using namespace engine;

namespace {

using SceneType = KorvoSceneController::SceneType;

template <class T>
KorvoSceneBase* build(SceneType type, const ValueMap& data)
{
    return make<T>(type, data);
}

/// By scene type, from 1.
constexpr KorvoSceneBase* (*kScenes[])(SceneType, const ValueMap&) = {
    build<KorvoSceneRestart>,     build<KorvoSceneLoading>,
    build<KorvoSceneMaintenance>,  // the game-state check tells its reasons in the same way
    build<KorvoSceneLanguage>,    build<KorvoSceneDownload>,     build<KorvoSceneLogo>,     build<KorvoSceneSplash>,
    build<KorvoSceneMaintenance>, build<KorvoSceneInitialize>,   build<KorvoScenePrologue>, build<KorvoSceneTutorial>,
    build<KorvoSceneStage>,       build<KorvoSceneBoss>,         build<KorvoSceneArtifact>, build<KorvoSceneTreasure>,
    build<KorvoSceneDaily>,       build<KorvoSceneBattleLeague>, build<KorvoSceneTower>,    build<KorvoSceneWorldBoss>,
    build<KorvoSceneTest>,
};
static_assert(std::size(kScenes) == KorvoSceneController::Test);

KorvoSceneBase* runningScene() { return dynamic_cast<KorvoSceneBase*>(Director::getScene()); }

}  // namespace

void KorvoSceneController::changeScene(SceneType type, const ValueMap& data)
{
    if (type < Restart || type > Test) return log::error("there is no scene %d", int(type));
    if (type >= Prologue && runningScene() && !runningScene()->hasPlayer()) return log::info("scene %d needs a player", int(type));

    const auto change = [this, type, data] {
        if (type >= Stage && !EcoModeController::getInstance()->isOn()) return createScene(Loading, KorvoSceneLoading::leadTo(type, data));
        createScene(type, data);
    };
    if (type >= Tutorial && runningScene()) return runningScene()->leaveBehindCurtain(change);
    change();
}

void KorvoSceneController::createScene(SceneType type, const ValueMap& data)
{
    if (auto* running = runningScene()) running->markReplaced();
    GameController::getInstance()->initGameState();
    type_ = type;
    Director::changeScene(kScenes[type - Restart](type, data));
}

int KorvoSceneController::getPlayModeType() const
{
    constexpr int kModes[] = {1, 3, 6, 2, 5, 7, 8, 9};  // from the stage to the world boss
    return type_ >= Stage && type_ <= WorldBoss ? kModes[type_ - Stage] : 0;
}

Size KorvoSceneController::getScreenSize(SceneType type)
{
    constexpr Size kDesign{720, 1280};
    return type < Prologue ? VisibleRect::getVisibleRect().size() : kDesign;
}

void KorvoSceneController::closeApp()
{
    GameController::getInstance()->holdPlay();
    GameController::getInstance()->setGameState(GameState::Running, 0);
    Director::end();
}
