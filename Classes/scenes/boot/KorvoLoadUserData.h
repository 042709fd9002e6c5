#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Value.h"
#include "net/V2Type.h"
#include "scenes/StepComponent.h"

/// Requests everything that the server knows about the player, step by step, and reports its progress with the event
/// "show.game.loading.percent". Only the snapshot has to succeed.
class KorvoLoadUserData : public StepComponent {
public:
    void onAdd() override { next(); }

private:
    void next();
    void ask(GameServer::V2Type type, const engine::ValueMap& parameters, engine::Callback<void(int code)> answered);
    template <GameServer::V2Type type>
    void sync();

    void endOpenPlay();
    void syncSnapshot();
    void syncZoneList();
    void syncTreasureList();
    void syncRankEventGroupList();
    void syncPvPPrevSeeznRank();
    void syncPvPUserData();
    void syncUserWalletRecord();
    void finish();

    std::size_t begunLinks_ = 0;
    int open_ = 1;  // unfinished requests of the running link
};
