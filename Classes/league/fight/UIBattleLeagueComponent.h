#pragma once

#include "battle/stage/UIBattleComponent.h"

/// Runs a league fight: places both parties, reports the first outcome and opens the result.
class UIBattleLeagueComponent : public UIBattleComponent {
public:
    void start() override;  ///< starts only once, with the call to fight
    void stop() override;
    void result(bool win, float delay) override;
    void exit(bool) override;  ///< gives up the fight
    bool getBattleResult() const { return resultHandled_; }

    void onAdd() override;

protected:
    void createUI() override {}

private:
    void initBattle();
    void endPlay(bool win);

    bool isCalled_ = false;
};
