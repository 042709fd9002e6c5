#include "scenes/play/KorvoSceneStage.h"

#include "app/TimeManager.h"
#include "battle/hud/UITalkBoxComponent.h"
#include "battle/stage/StageController.h"
#include "engine/action/Actions.h"
#include "net/SWebSocket.h"
#include "ui/ScreenComponents.h"
#include "wagon/WoodController.h"

using namespace engine;

namespace {

const SceneClass<KorvoSceneStage> sceneClass(KorvoSceneController::Stage);

constexpr float kTitleSeconds = 3.6f;  // otherwise the wisp's first words would cover the zone's title

constexpr float kJustNow = 5;

/// Also asks for the server's time, because a phone's radio then wakes only once for both.
void beat()
{
    SWebSocket::getInstance()->heartbeat();
    TimeManager::getInstance()->syncAfterTime(kJustNow);
}

}  // namespace

void KorvoSceneStage::startScene()
{
    then([this] { heartbeat_.start(this, 30, [](float) { beat(); }); });
    then([this] { wood_.start(this, 1, [](float) { WoodController::getInstance()->collectWood(); }); });
    KorvoScenePlay::startScene();
}

void KorvoSceneStage::startBattle()
{
    KorvoScenePlay::startBattle();
    runAction(sequence({wait(kTitleSeconds), call([] {
                            if (StageController::getInstance()->isChallengeBoss()) return;  // no tips during a boss fight
                            if (auto* talk = findOnField<UITalkBoxComponent>("UITalkBoxComponent")) talk->start();
                        })}));
}

void KorvoSceneStage::onExit()
{
    WoodController::getInstance()->stop();
    KorvoScenePlay::onExit();
}
