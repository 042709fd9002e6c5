#pragma once

#include "battle/stage/UIBattleComponent.h"

class BattleStageBossComponent;
class BattleStageComponent;
class BattleStageComponentBase;
class UIStageComponent;
enum class WaveState : int;

/// Runs the stage automatically: wave after wave, the zone again, its boss, the next zone. README.md has a diagram.
/// From the outcome of a fight until the start of the next, play is held and no other outcome counts, so it never takes two paths at once.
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

    void bringIn(Side side);  ///< monsters carry the drops that the server has chosen for the wave

    // The waves.
    void initPlayBattleStage();
    void loadBattleStage();
    void resultBattleStage(bool win);
    void tellOfFullBag();
    void tellOfLostWaves();
    bool increaseWave();  ///< returns whether that was the last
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
    bool leaveRelay();  ///< if the player wants to; returns whether it did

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
    bool exiting_ = false;  // the player wants to leave the boss
    int heroDeaths_ = 0;    // in this boss fight
    int resetCount_ = 0;
};
