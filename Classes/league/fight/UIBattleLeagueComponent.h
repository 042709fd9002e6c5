#pragma once

#include "battle/stage/UIBattleComponent.h"

/// Runs a league fight: has both parties placed, reports the first outcome and opens the result.
class UIBattleLeagueComponent : public UIBattleComponent {
public:
    void start() override;  ///< once, by the call to fight
    void stop() override;
    void result(bool win, float delay) override;
    void exit(bool) override;  ///< gives the fight up
    bool getBattleResult() const { return resultHandled_; }

    void onAdd() override;

protected:
    void createUI() override {}

private:
    void initBattle();
    void endPlay(bool win);

    bool isCalled_ = false;
};
