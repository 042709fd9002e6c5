// The parts of GameController that change the stage and its menus.
#include "app/GameController.h"
#include "app/GameEvents.h"
#include "app/PlayerPrefs.h"
#include "app/TimeEventComponent.h"
#include "battle/stage/PlayCounters.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/StageController.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "foundation/FindComponent.h"
#include "menu/UIBottomMenuComponent.h"
#include "scenes/KorvoSceneController.h"
#include "ui/UIController.h"

using engine::Director;

namespace {

void enterStage() { KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Stage); }

}  // namespace

// The new state is stored and kept in spec_ even when no bottom menu is found; the menu is only
// brought into line if it exists, with its buffs enabled for Normal alone.
void GameController::setGameSpecState(GameSpecState state)
{
    PlayerPrefs::getInstance()->setForKey("game.speck", int(state));
    spec_ = state;
    if (auto* menu = FindComponent::find<UIBottomMenuComponent>(UIController::getInstance()->getMenuUI(), "UIBottomMenuComponent")) {
        menu->setEnableBuff(state == GameSpecState::Normal);
        menu->reloadStageUIPosition();
    }
}

void GameController::forceMoveStageScene()
{
    // The play clock is stopped before its time is saved, and both come before endPlay(), so the
    // play ends with the clock already settled.
    if (auto* time = FindComponent::find<TimeEventComponent>(Director::getScene(), "TimeEventComponent", true)) {
        time->stopPlayTime();
        time->savePlayTime();
    }
    StageController::getInstance()->resetStageBoss();

    auto* prefs = PlayerPrefs::getInstance();
    // A stage play id of 0 means that there is no play to end, so the scene changes at once,
    // without the loading overlay.
    if (prefs->getForKey(PlayCounters::kStagePlayId, 0) == 0) return enterStage();

    const engine::ValueMap play = {
        {"PlayType", int(PlayType::Stage)}, {"PlayValue", prefs->getForKey(PlayCounters::kStageCount, 0)}, {"Clear", false}};
    engine::Events::send(event::kShowLoading);
    // The scene changes only once endPlay() calls back. The callback ignores its number, so every
    // result leads to the stage, and the overlay is hidden after the change has been requested.
    PlayMode::endPlay(play, [](int) {
        enterStage();
        engine::Events::send(event::kHideLoading);
    });
}
