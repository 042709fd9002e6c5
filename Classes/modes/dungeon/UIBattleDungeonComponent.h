#pragma once

#include "battle/stage/UIBattleComponent.h"
#include "net/ServerAnswer.h"

/// Runs the one fight of a boss, relic or daily dungeon. A win shows its result; a loss and leaving lead straight back to the stage.
class UIBattleDungeonComponent : public UIBattleComponent {
public:
    void initUI() override;
    void result(bool win, float delay) override;
    void exit(bool stopFirst) override;

    void onAdd() override;

protected:
    void createUI() override { createBossUI(); }

    // The fight has stopped. Tower and world boss end their plays in their own ways.
    virtual void endPlay(bool win);
    virtual void exitPlay();
    /// Waits for the end's answer. When none ever comes it leads to the stage, as the field has no other way out by then.
    AnswerCallback whenEnded(AnswerCallback done);
    void tellOfDefeat();  ///< and goes back, once that can have been read
    static void backToStage();

private:
    void stopFight();

    PlayHold lastBlow_;  ///< from the outcome to the end of the play
};
