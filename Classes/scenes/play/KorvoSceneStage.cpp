#include "scenes/play/KorvoSceneStage.h"

#include "battle/hud/UITalkBoxComponent.h"
#include "net/SWebSocket.h"
#include "ui/ScreenComponents.h"
#include "wagon/WoodController.h"

void KorvoSceneStage::startScene()
{
    then([this] { heartbeat_.start(this, 30, [](float) { SWebSocket::getInstance()->heartbeat(); }); });
    then([this] { wood_.start(this, 1, [](float) { WoodController::getInstance()->collectWood(); }); });
    KorvoScenePlay::startScene();
}

void KorvoSceneStage::startBattle()
{
    KorvoScenePlay::startBattle();
    if (auto* talk = findOnField<UITalkBoxComponent>("UITalkBoxComponent")) talk->start();
}

void KorvoSceneStage::onExit()
{
    WoodController::getInstance()->stop();
    KorvoScenePlay::onExit();
}
