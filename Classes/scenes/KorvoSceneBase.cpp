/*
 * Carries a scene from its creation to its exit. onShown() resets the game state, finds the
 * curtain, hands the scene to the interface and then lets startScene() queue the steps, which
 * nextStep() runs in order. update() drives the game's clocks while running_ is set. leaving_
 * stops further steps once a change is under way, and replaced_ also keeps a late curtain callback
 * from changing the scene again.
 */
#include "scenes/KorvoSceneBase.h"

#include "app/GameController.h"
#include "app/GameEvents.h"
#include "app/TimeEventManager.h"
#include "app/TimeManager.h"
#include "battle/characters/AtlasComponent.h"
#include "battle/characters/AtlasManager.h"
#include "debug/Staff.h"
#include "engine/action/Actions.h"
#include "engine/graphics/Pictures.h"
#include "engine/scene/Director.h"
#include "engine/skeleton/SkeletonLibrary.h"
#include "foundation/FindComponent.h"
#include "foundation/KorvoObjectController.h"
#include "menu/BackButtonController.h"
#include "menu/BottomMenuController.h"
#include "net/FailedRequests.h"
#include "scenes/SceneOrder.h"
#include "scenes/overlays/SceneLoadingComponent.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

bool KorvoSceneBase::init(SceneType type, const ValueMap& data)
{
    type_ = type;
    data_ = data;
    return Scene::init();
}

void KorvoSceneBase::onShown()
{
    // Again, because the previous scene had one more frame, and may have left a hold in it.
    GameController::getInstance()->initGameState();
    Director::setFrameInterval(1.0 / 60);  // power-save mode lowers it again if it is still on
    SkeletonLibrary::dropUnused();

    FindComponent::find<AtlasComponent>(this, "AtlasComponent");
    // Must be set before the steps start, since leaving a scene goes through the curtain.
    curtain_ = FindComponent::find<SceneLoadingComponent>(this, "SceneLoadingComponent");
    UIController::getInstance()->changeScene(this, KorvoSceneController::getScreenSize(type_));
    listen(event::kBackButtonVisible, [this](const Payload&) { reloadBackButton(); });
    reloadBackButton();
    FailedRequests::getInstance()->showPanel();  // for requests that failed in the previous scene
    if (type_ == KorvoSceneController::Stage && isStaff()) {
        debugContainer();
        createDevModeText();
        debugPattern();
    }

    running_ = true;
    startScene();
    nextStep();
}

void KorvoSceneBase::update(float seconds)
{
    // The clocks stand still until onShown() has finished its setup, and throughout the Loading
    // scene.
    if (!running_ || type_ == KorvoSceneController::Loading) return;
    TimeEventManager::getInstance()->update(seconds);
    TimeEventManager::getInstance()->basicUpdate(seconds);
    TimeManager::getInstance()->update(seconds);
    UIController::getInstance()->getQueue().update(seconds);
}

void KorvoSceneBase::onExit()
{
    running_ = false;
    markReplaced();
    clearResource();
}

void KorvoSceneBase::clearResource()
{
    // If another scene has replaced this one directly, it may already own the layers.
    const Node* layers = UIController::getInstance()->getGameArea();
    if (layers && layers->getParent() == this) UIController::getInstance()->removeAll();
    BottomMenuController::getInstance()->clear();
    KorvoObjectController::getInstance()->clearObjects();
}

void KorvoSceneBase::emptyCaches()
{
    AtlasManager::getInstance()->clearResource();
    Pictures::clear();
}

// --- Steps

void KorvoSceneBase::then(Callback<void()> step) { steps_.push_back({std::move(step), false}); }

void KorvoSceneBase::thenAwait(Callback<void()> step) { steps_.push_back({std::move(step), true}); }

void KorvoSceneBase::thenPause(float seconds)
{
    // The pause is an awaited step whose action calls nextStep() when the time is up.
    thenAwait([this, seconds] { runAction(sequence({wait(seconds), call([this] { nextStep(); })})); });
}

void KorvoSceneBase::thenChangeTo(SceneType type)
{
    then([type] { KorvoSceneController::getInstance()->changeScene(type); });
}

// Runs steps until an awaited one has begun. With A plain, B awaited and C plain, the first call
// runs A and B, and the next runs C. leaving_ is tested before each step, so a step that changes
// the scene ends the list.
void KorvoSceneBase::nextStep()
{
    while (!leaving_ && begunSteps_ < steps_.size()) {
        // The index moves on before the step runs, because the step may call nextStep() itself,
        // and that call must begin with the following step. The step is copied, because one that
        // adds steps can make the vector move its elements.
        const Step step = steps_[begunSteps_++];
        step.run();
        if (step.awaited) return;
    }
}

void KorvoSceneBase::attach(Component* component)
{
    component->setName(component->typeName());
    addComponent(component);
}

// --- Leaving

bool KorvoSceneBase::hasPlayer() const { return type_ >= KorvoSceneController::Prologue || type_ == KorvoSceneController::Loading; }

// Steps stop at once, but the change waits for the curtain. replaced_ is tested again then, as
// another scene may have taken over meanwhile.
void KorvoSceneBase::leaveBehindCurtain(Callback<void()> change)
{
    if (replaced_) return;
    leaving_ = true;
    curtain_->closeForGood([this, change] {
        if (!replaced_) change();
    });
}

void KorvoSceneBase::markReplaced()
{
    leaving_ = true;
    replaced_ = true;
}

// --- The back button

bool KorvoSceneBase::showsBackButton() const { return BackButtonController::getInstance()->IsBackButtonVisible(); }

void KorvoSceneBase::reloadBackButton()
{
    const bool shown = showsBackButton();
    // The button is made when it is first needed, and from then on only shown or hidden.
    if (shown && !backButton_) {
        const ui::ButtonOptions button{.picture = "res/dev/ui/common/button/img/img_btn_backward_menu.png",
                                       .at = ui::at(UIPoint::BottomLeft, {24, 24}),
                                       .order = SceneOrder::BackButton,
                                       .name = "btn_scene_back"};
        backButton_ = ui::addButton(this, button, [] { Events::send(event::kBack); });
    }
    if (backButton_) backButton_->setVisible(shown);
}
