#pragma once

#include "battle/stage/BattleStageComponentBase.h"

/// The play of one run through a zone's waves. The first one after a start also opens the notices that greet the player.
class BattleStageComponent : public BattleStageComponentBase {
public:
    void initPlay(Done begun) override;
    void endPlay(bool clear, Done ended) override;

private:
    void beginWaves(Done begun);

    bool isFirstPlay_ = true;  // on this screen
};
