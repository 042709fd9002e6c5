#pragma once

#include "foundation/Singleton.h"
#include "modes/tower/ScoreListener.h"

/// The fight against the world boss, in which damage is the score.
class WorldBossController : public Singleton<WorldBossController> {
public:
    void setScoreListener(ScoreListener* listener) { scoreListener_ = listener; }  ///< null for none

private:
    ScoreListener* scoreListener_ = nullptr;
};
