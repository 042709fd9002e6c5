#pragma once

#include "engine/scene/Timing.h"
#include "scenes/play/KorvoScenePlay.h"

/// The game's home: the party fights on through the zones, and all menus open from here.
class KorvoSceneStage : public KorvoScenePlay {
public:
    KorvoSceneStage() : KorvoScenePlay({.cache = "stage", .composer = "SetUIStageComponent", .battle = "RenewUIBattleStageComponent"}) {}

    void onExit() override;

protected:
    void startScene() override;
    void startBattle() override;

private:
    engine::Timer heartbeat_;
    engine::Timer wood_;
};
