#include "menu/BackButtonController.h"

#include "app/GameController.h"
#include "app/GameEvents.h"
#include "battle/stage/BattleController.h"
#include "battle/stage/StageController.h"
#include "engine/core/Clock.h"
#include "engine/scene/Keys.h"
#include "modes/dungeon/treasure/UITreasureComponentBase.h"
#include "net/FailedRequests.h"
#include "scenes/KorvoSceneController.h"
#include "tutorial/TutorialManager.h"
#include "ui/ScreenComponents.h"
#include "ui/UIController.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace {

using Scenes = KorvoSceneController;

constexpr double kLockSeconds = 0.2;
constexpr const char* kExitQuestion = "ModeExit";

bool isStageWithoutBoss()
{
    return Scenes::getInstance()->getPlaySceneType() == Scenes::Stage && !StageController::getInstance()->isStageBoss();
}

}  // namespace

BackButtonController::BackButtonController()
{
    keyListener_ = Keys::listen([this](Key key, bool pressed) {
        if (key == Key::Back && !pressed) press();
    });
    eventListener_ = Events::listen(event::kBack, [this](const Payload&) { press(); });
}

void BackButtonController::setBackButtonVisible(bool visible)
{
    buttonVisible_ = visible;
    Events::send(event::kBackButtonVisible);
}

void BackButtonController::press()
{
    if (Clock::seconds() < lockedUntil_) return;
    lockedUntil_ = Clock::seconds() + kLockSeconds;
    funcBackButton();
}

void BackButtonController::funcBackButton()
{
    if (!Scenes::getInstance()->IsPlayScene()) {
        TutorialManager::getInstance()->setRunningAnimationBackButton();
        return;
    }
    if (GameController::getInstance()->IsLoading()) return;
    if (FailedRequests::getInstance()->first()) return;  // anything it opened would be under the network-error panel
    if (UIController::getInstance()->backPopup()) return;
    if (!isStageWithoutBoss()) return showExitPopup();
    UIController::showCloseAppPopup();
}

void BackButtonController::showExitPopup()
{
    const auto scene = Scenes::getInstance()->getPlaySceneType();
    const bool isDefeat = scene == Scenes::BattleLeague || scene == Scenes::Tower;
    const char* price = isDefeat ? "ui_0018_16" : scene == Scenes::TreasureDungeon ? "ui_treasure_leave" : "ui_0018_15";
    auto* question = PopupCreator::createBasicNoticePopup(2, text("ui_0069"), text(price));
    if (!question) return;
    question->setName(kExitQuestion);
    question->onButton(ButtonPoint::Right, [question] {
        exitMode();
        question->closeNow();
    });
}

void BackButtonController::withdrawExitQuestion()
{
    if (auto* question = UIController::getInstance()->findPopup(kExitQuestion)) question->closeNow();
}

void BackButtonController::exitMode()
{
    // In a treasure dungeon, one of these games is running instead of a fight.
    for (const char* name : {"UITGoldDungeonComponent", "UITKeyDungeonComponent", "UITRubyDungeonComponent", "UITKCoinDungeonComponent"}) {
        if (auto* game = findOnField<UITreasureComponentBase>(name)) return game->exit(false);
    }
    if (BattleController::getInstance()->onResult(Battle::ResultType::Exit, 0, false)) return;
    Scenes::getInstance()->changeScene(Scenes::Stage);  // there is no fight to end first
}
