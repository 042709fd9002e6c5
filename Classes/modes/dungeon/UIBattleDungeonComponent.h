#pragma once

#include "battle/stage/UIBattleComponent.h"
#include "net/ServerAnswer.h"

class UIBossComponent;
struct FightResult;

/// Runs the fight of a boss, relic or daily dungeon. A win shows the result; losing or leaving returns directly to the stage.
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

    // Called when the fight has stopped. The tower and the world boss override these.
    virtual void endPlay(bool win);
    virtual void exitPlay();
    /// Waits for the answer to the end of the play. Without an answer it returns to the stage, the only way out by then.
    AnswerCallback whenEnded(AnswerCallback done);
    static void showResult(std::string_view popup, const FightResult& result);
    static void backToStage();

    void tellOfDefeat(std::string_view words);  ///< then returns to the stage

private:
    void explainTaps();
    void stopFight();

    UIBossComponent* panel_ = nullptr;
    PlayHold lastBlow_;  ///< from the outcome to the end of the play
};
