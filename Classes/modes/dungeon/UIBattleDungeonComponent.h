#pragma once

#include "battle/stage/UIBattleComponent.h"
#include "net/ServerAnswer.h"

class UIBossComponent;
struct FightResult;

/// Runs the one fight of a boss, relic or daily dungeon. A win shows its result; a loss and leaving lead straight back to the stage.
class UIBattleDungeonComponent : public UIBattleComponent {
public:
    void initUI() override;
    void start() override;
    void stop() override;
    void result(bool win, float delay) override;
    void exit(bool stopFirst) override;

    void onAdd() override;

protected:
    void createUI() override;

    // The fight has stopped. Tower and world boss end their plays in their own ways.
    virtual void endPlay(bool win);
    virtual void exitPlay();
    /// Waits for the end's answer. When none ever comes it leads to the stage, as the field has no other way out by then.
    AnswerCallback whenEnded(AnswerCallback done);
    static void showResult(std::string_view popup, const FightResult& result);
    static void backToStage();

    void tellOfDefeat(std::string_view words);  ///< and goes back to the stage

private:
    void explainTaps();
    void stopFight();

    UIBossComponent* panel_ = nullptr;
    PlayHold lastBlow_;  ///< from the outcome to the end of the play
};
