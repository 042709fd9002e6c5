#pragma once

#include "battle/stage/UIBattleComponent.h"

class BattleStageBossComponent;
class BattleStageComponent;
class BattleStageComponentBase;
class UIStageComponent;
enum class WaveState : int;

/// Runs the stage by itself: wave after wave, the zone again, its boss, the next zone. README.md draws the ways.
/// From a fight's outcome until the next fight stands, play is held and no other outcome counts, so only one way is taken at a time.
class RenewUIBattleStageComponent : public UIBattleComponent {
public:
    void result(bool win, float delay) override;
    void exit(bool stopFirst) override;

    void onAdd() override;
    void onRemove() override;

protected:
    void createUI() override {}

private:
    using Done = engine::Callback<void()>;

    void bringIn(Side side);  ///< monsters carry what the server has put among the wave

    // The waves.
    void initPlayBattleStage();
    void loadBattleStage();
    void resultBattleStage(bool win);
    void tellOfFullBag();
    void tellOfLostWaves();
    bool increaseWave();  ///< whether that was the last
    void repeatStage();
    void resetStage();

    // The boss.
    void moveToStageBoss();
    void loadBattleStageBoss();
    void resultBattleStageBoss(bool win);
    void moveToStage(bool win);
    void returnToWaves();

    // One boss after another.
    void loadBattleRelayStageBoss();
    void initBattleRelayStageBoss();
    bool leaveRelay();  ///< if the player has asked to

    void beginPlay(BattleStageComponentBase* play, Done begun);
    void endPlay(bool won, Done ended);
    void startFight();
    void changeStageScene(bool wavesCleared);
    void showFailure();
    void reportComposed();

    void playWait(float seconds, Done then);
    void whenAllStand(Done then);
    void setWaveNavi(WaveState state);

    UIStageComponent* hud_ = nullptr;
    BattleStageComponent* wavePlay_ = nullptr;
    BattleStageBossComponent* bossPlay_ = nullptr;
    BattleStageComponentBase* openPlay_ = nullptr;
    bool isComposed_ = false;
    bool isBehindCurtain_ = false;
    bool toldOfFullBag_ = false;
    bool toldOfLostWaves_ = false;
    bool exiting_ = false;  // the player has asked to leave the boss
    int heroDeaths_ = 0;    // in this boss fight
    int resetCount_ = 0;
};
