#include "scenes/play/KorvoSceneStage.h"

#include "battle/hud/UITalkBoxComponent.h"
#include "engine/action/Actions.h"
#include "net/SWebSocket.h"
#include "ui/ScreenComponents.h"
#include "wagon/WoodController.h"

using namespace engine;

namespace {

const SceneClass<KorvoSceneStage> sceneClass(KorvoSceneController::Stage);

constexpr float kTitleSeconds = 3.6f;  // the zone's title and the wisp's first words would lie over each other

}  // namespace

void KorvoSceneStage::startScene()
{
    then([this] { heartbeat_.start(this, 30, [](float) { SWebSocket::getInstance()->heartbeat(); }); });
    then([this] { wood_.start(this, 1, [](float) { WoodController::getInstance()->collectWood(); }); });
    KorvoScenePlay::startScene();
}

void KorvoSceneStage::startBattle()
{
    KorvoScenePlay::startBattle();
    runAction(sequence({wait(kTitleSeconds), call([] {
                            if (auto* talk = findOnField<UITalkBoxComponent>("UITalkBoxComponent")) talk->start();
                        })}));
}

void KorvoSceneStage::onExit()
{
    WoodController::getInstance()->stop();
    KorvoScenePlay::onExit();
}
