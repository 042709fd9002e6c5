#include "scenes/overlays/SceneLoadingComponent.h"

#include "app/power_save/EcoModeController.h"
#include "engine/action/Actions.h"
#include "engine/scene/Touch.h"
#include "foundation/FindComponent.h"
#include "net/FailedRequests.h"
#include "scenes/KorvoSceneController.h"
#include "scenes/ProgressStrip.h"
#include "scenes/SceneNotice.h"
#include "scenes/SceneOrder.h"
#include "ui/widgets/UIAnimPanel.h"

using namespace engine;

namespace {

constexpr float kTimeOut = 60;  // longer than any request takes to fail
constexpr float kBarUntilOpening = 90;

const ComponentClass<SceneLoadingComponent> componentClass("SceneLoadingComponent");

}  // namespace

void SceneLoadingComponent::closeScreen(LoadingType type)
{
    if (sceneChange_) return;
    if (type == LoadingType::Close) {
        setState(State::Closing);
        return setAnimation("close", [this] { onClosed(); });
    }
    setState(State::Closed);
    setAnimation("idle");
    if (type == LoadingType::IdleWithoutBar) return;
    bar_ = ProgressStrip::addTo(panel_, {});
    bar_->setPercent(kBarUntilOpening);
}

void SceneLoadingComponent::openScreen()
{
    if (sceneChange_) return;
    setState(State::Opening);
    setAnimation("open", [this] {
        setState(State::Open);
        Touch::noteChange();  // whoever taps on from the last scene hasn't seen the prices of this one
        listener_(kOpened);
    });
}

void SceneLoadingComponent::closeForGood(Callback<void()> closed)
{
    if (state_ == State::Open || state_ == State::Opening) closeScreen(LoadingType::Close);
    sceneChange_ = std::move(closed);
    if (state_ == State::Closed) sceneChange_();
}

void SceneLoadingComponent::onClosed()
{
    setState(State::Closed);
    setAnimation("idle");
    if (sceneChange_) return sceneChange_();
    listener_(kClosed);
}

void SceneLoadingComponent::addGamePlayDelegate(Callback<void()> ready)
{
    ready_ = std::move(ready);
    GameController::getInstance()->addGamePlayDelegate(this);
}

void SceneLoadingComponent::GamePlayState(bool ready)
{
    if (!ready || state_ == State::Closing) return;  // fighters arrive only behind the closed curtain
    GameController::getInstance()->removeGamePlayDelegate(this);
    std::exchange(ready_, nullptr)();
    if (state_ == State::Closed) openScreen();
}

void SceneLoadingComponent::onRemove()
{
    GameController::getInstance()->removeGamePlayDelegate(this);
    GameController::getInstance()->setSceneLoading(false);
    timeOut_.stop();
}

void SceneLoadingComponent::createUI()
{
    constexpr Size kCovered{1120, 1900};  // the size that the skeleton covers unscaled
    const Size size = getOwner()->getContentSize();
    panel_ = UIAnimPanel::create();
    panel_->setName("Curtain");
    panel_->setContentSize(size);
    if (auto* doors = panel_->loadAnimation("res/local/spine/loading/curtain/"))
        doors->setScale(std::max({1.f, size.width / kCovered.width, size.height / kCovered.height}));
    ui::onTap(panel_, {}, {.sound = ui::Sound::None});
    ui::add(getOwner(), panel_, UIPoint::Center, SceneOrder::Curtain);
}

void SceneLoadingComponent::setState(State state)
{
    if (!panel_) createUI();
    if (bar_) std::exchange(bar_, nullptr)->remove();
    if (timeOutNotice_) timeOutNotice_->remove();
    state_ = state;
    panel_->setVisible(state != State::Open && !EcoModeController::getInstance()->isOn());
    GameController::getInstance()->setSceneLoading(state != State::Open);

    timeOut_.stop();
    if (state == State::Closed) timeOut_.start(kTimeOut, [this](float) { showTimeOut(); });
}

/// Ends after a fixed time, so that a curtain without its skeleton can't stop the game.
void SceneLoadingComponent::setAnimation(std::string_view animation, Callback<void()> ended)
{
    const Playback playback = panel_->playAnimation(animation, !ended);
    panel_->stopActions();
    if (ended) panel_->runAction(sequence({wait(playback.length), call(ended)}));
}

void SceneLoadingComponent::showTimeOut()
{
    if (FailedRequests::getInstance()->first()) return;  // the player knows the reason, and has a button
    timeOut_.stop();
    const auto restart = [] { KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Restart); };
    const auto toStage = [this] {
        setState(State::Closed);  // the notice returns if that doesn't help either
        GameController::getInstance()->forceMoveStageScene();
    };

    std::vector<SceneNotice::Choice> ways{{"btn_restart", bootText("boot_restart"), restart}};
    if (KorvoSceneController::getInstance()->IsPlayScene())
        ways.push_back({"btn_stage", bootText("boot_to_stage"), ifAlive(this, toStage)});
    timeOutNotice_ = SceneNotice::show(getOwner(), bootText("boot_notice"), bootText("boot_time_out"), ways);
}
