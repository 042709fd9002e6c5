#pragma once

#include "battle/hud/stage/ContainerWaveNavi.h"
#include "foundation/UIComponentBase.h"
#include "ui/Screen.h"

class ContainerZoneNavi;
class UIBossComponent;

/// The panel above the stage's waves: their bar, the zone with its reward, the drops, and the button for challenging the boss.
/// During a boss fight it is replaced by the boss's panel, which the stage controls through it.
class UIStageComponent : public UIComponentBase, private ui::Parts {
public:
    using Done = engine::Callback<void()>;

    void setWaveNavi(WaveState state);
    void setVisible(bool visible);

    // Until the boss's panel has been shown once, these do nothing and are done at once.
    void setBossVisible(bool visible);
    void startStageBoss();
    void stopStageBoss();
    void setExitVisible(bool visible);
    void playInitBossRelayAction(Done done);
    void playBossRelayAction(Done done);

    // For screens that run a stage without plays. The game has none.
    static bool checkChallengeBoss();  ///< accepts a requested challenge; returns whether there is one
    bool checkRelayBoss(int clear, float seconds, int heroDeaths) const;
    void createAutoChallengeBossButton();

    void onAdd() override;

protected:
    void createUI() override;

private:
    void createChallengeBossButton();
    void createDropInfo();
    void createMoveStage();

    void reloadZone();
    void setChallengeBossButton();
    void challengeBoss();
    void slideOut();
    void slideIn();

    engine::Node* layout_ = nullptr;
    ContainerZoneNavi* zoneNavi_ = nullptr;
    ContainerWaveNavi* waveNavi_ = nullptr;
    CustomButton* challenge_ = nullptr;
    CustomButton* dropInfo_ = nullptr;
    UIBossComponent* boss_ = nullptr;
    bool relayStarted_ = false;
};
