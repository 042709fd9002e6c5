#pragma once

#include "engine/scene/Timing.h"
#include "scenes/play/KorvoScenePlay.h"

/// The game's home: the party fights its way through the zones, and all menus are opened here.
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
