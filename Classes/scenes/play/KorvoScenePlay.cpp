#include "scenes/play/KorvoScenePlay.h"

#include "battle/characters/AtlasManager.h"
#include "battle/stage/StageController.h"
#include "battle/stage/UIBattleComponent.h"
#include "foundation/FindComponent.h"
#include "foundation/KorvoObjectController.h"
#include "menu/BottomMenuController.h"
#include "scenes/overlays/SceneLoadingComponent.h"
#include "ui/ScreenComponents.h"

using namespace engine;

void KorvoScenePlay::startScene()
{
    then([this] { hold_.take(); });
    then([this] { getCurtain()->closeScreen(LoadingType::Idle); });
    then([this] { setComponent(); });
    then([this] { AtlasManager::getInstance()->loadCache(setup_.cache); });
    then([this] { poolingObject(); });
    thenAwait([this] { FindComponent::create(this, setup_.composer, this); });
    thenPause(0.4f);
    thenAwait([this] { openCurtain(); });
    then([this] { startBattle(); });
}

void KorvoScenePlay::setComponent()
{
    FindComponent::find(this, "KorvoScreenFrameComponent");
    FindComponent::find(this, "TimeEventComponent");
    if (getSceneType() == KorvoSceneController::Stage) return;
    StageController::getInstance()->resetStageBoss();
    BottomMenuController::getInstance()->setBottomMenu(BottomMenuController::kNone);
}

void KorvoScenePlay::poolingObject() const
{
    auto* objects = KorvoObjectController::getInstance();
    setup_.dungeonObjects ? objects->createDungeonObjects() : objects->createObjects();
}

void KorvoScenePlay::openCurtain()
{
    getCurtain()->animCompleteListener([this](int ended) {
        if (ended != SceneLoadingComponent::kOpened) return;
        getCurtain()->animCompleteListener({});
        nextStep();
    });
    if (auto* battle = findBattle()) battle->initUI();
    getCurtain()->openScreen();
}

void KorvoScenePlay::startBattle()
{
    hold_.release();
    if (auto* battle = findBattle()) battle->start();
}

UIBattleComponent* KorvoScenePlay::findBattle() const { return findOnField<UIBattleComponent>(setup_.battle); }

void KorvoScenePlay::onExit()
{
    KorvoSceneBase::onExit();
    if (setup_.menuContent != 0) BottomMenuController::getInstance()->setBottomMenu(setup_.menuContent);
}
