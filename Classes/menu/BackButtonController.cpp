#include "menu/BackButtonController.h"

#include "app/GameController.h"
#include "app/GameEvents.h"
#include "app/power_save/EcoModeController.h"
#include "battle/stage/BattleController.h"
#include "battle/stage/StageController.h"
#include "engine/core/Clock.h"
#include "engine/scene/Keys.h"
#include "menu/BottomMenuController.h"
#include "modes/dungeon/treasure/UITreasureComponentBase.h"
#include "net/FailedRequests.h"
#include "scenes/KorvoSceneController.h"
#include "tutorial/TutorialManager.h"
#include "ui/ScreenComponents.h"
#include "ui/UIController.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"

#include <memory>

using namespace engine;

namespace {

using Scenes = KorvoSceneController;

constexpr double kLockSeconds = 0.2;
constexpr const char* kExitQuestion = "ModeExit";

std::unique_ptr<BackButtonController> instance;

bool skipTutorialAnimation() { return TutorialManager::getInstance()->setRunningAnimationBackButton(); }

bool isStageWithoutBoss()
{
    return Scenes::getInstance()->getPlaySceneType() == Scenes::Stage && !StageController::getInstance()->isStageBoss();
}

}  // namespace

BackButtonController* BackButtonController::getInstance()
{
    if (!instance) instance = std::make_unique<BackButtonController>();
    return instance.get();
}

void BackButtonController::deleteInstance() { instance.reset(); }

BackButtonController::BackButtonController()
{
    keyListener_ = Keys::listen([this](Key key, bool pressed) {
        if (key == Key::Back && !pressed) press();
    });
    eventListener_ = Events::listen(event::kBack, [this](const Payload&) { press(); });
}

void BackButtonController::reset()
{
    lockedUntil_ = 0;
    quitQuestion_ = nullptr;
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
    auto* root = UIController::getInstance();
    if (quitQuestion_ && quitQuestion_->isOnScene()) return quitQuestion_->closeNow();
    if (!Scenes::getInstance()->IsPlayScene()) {
        skipTutorialAnimation();
        return;
    }
    if (GameController::getInstance()->IsLoading()) return;
    if (FailedRequests::getInstance()->first()) return;  // whatever it opened would lie under the network-error panel
    if (root->getBackButtonCount() > 0) return showCloseAppPopup();
    // All else would happen behind the black screen, which only the stage has.
    if (EcoModeController::getInstance()->isOn() && Scenes::getInstance()->getPlaySceneType() == Scenes::Stage) return showCloseAppPopup();
    if (skipTutorialAnimation()) return;
    if (root->hasPopups()) return root->backPopup();
    if (!isStageWithoutBoss()) return showExitPopup();

    auto* menu = BottomMenuController::getInstance();
    if (menu->getBottomMenu() == BottomMenuController::kNone) return showCloseAppPopup();
    menu->back();
}

void BackButtonController::showCloseAppPopup() { quitQuestion_ = UIController::showCloseAppPopup(); }

void BackButtonController::showExitPopup()
{
    const bool inLeague = Scenes::getInstance()->getPlaySceneType() == Scenes::BattleLeague;
    auto* question = PopupCreator::createBasicNoticePopup(2, text("ui_0069"), inLeague ? text("ui_0018_16") : text("ui_0018_15"));
    if (!question) return;
    question->setName(kExitQuestion);
    question->onButton(ButtonPoint::Right, [question] {
        exitMode();
        question->closeNow();
    });
}

void BackButtonController::withdrawExitQuestion() { UIController::getInstance()->removePopup(kExitQuestion); }

void BackButtonController::exitMode()
{
    // A treasure dungeon is no fight, but one of these games.
    for (const char* name : {"UITGoldDungeonComponent", "UITKeyDungeonComponent", "UITRubyDungeonComponent", "UITKCoinDungeonComponent"}) {
        if (auto* game = findOnField<UITreasureComponentBase>(name)) return game->exit(false);
    }
    if (BattleController::getInstance()->onResult(Battle::ResultType::Exit, 0, false)) return;
    Scenes::getInstance()->changeScene(Scenes::Stage);  // no fight has to be ended first
}
