#pragma once

#include "engine/core/Pending.h"
#include "foundation/FloatsInteger.h"
#include "foundation/Singleton.h"
#include "modes/tower/ScoreListener.h"
#include "modes/tower/WorldBossData.h"

#include <vector>

class CharObject;

/// The fight against the world boss, in which damage is the score.
class WorldBossController : public Singleton<WorldBossController> {
public:
    std::vector<const DB::Struct::WorldBoss::MobData*> getMobDataList(int /*worldBossId*/ = 0) const  ///< 0 is the player's present one
    {
        PENDING("the world boss's table");
        return {};
    }
    void addSpawnMobObject(CharObject*) { PENDING("the monsters that grow with the score"); }
    void clearSpawnMobObject() { PENDING("the monsters that grow with the score"); }
    void addScore(const FloatsInteger& /*damage*/) { PENDING("the world boss's score"); }

    void setScoreListener(ScoreListener* listener) { scoreListener_ = listener; }  ///< null for none

    /// 0 before the table has loaded.
    int getCurrentBossId() const
    {
        PENDING("the world boss's table");
        return 0;
    }

private:
    ScoreListener* scoreListener_ = nullptr;
};
