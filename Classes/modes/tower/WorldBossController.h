#pragma once

#include "engine/core/Callback.h"
#include "foundation/Singleton.h"
#include "modes/tower/ScoreListener.h"
#include "modes/tower/WorldBossData.h"

#include <vector>

class CharObject;

/// The fight against the world boss, in which damage is the score and makes the boss stronger.
class WorldBossController : public Singleton<WorldBossController> {
public:
    using Done = engine::Callback<void()>;  ///< runs before the call returns

    // The table's rows; null if there is none. Boss 0 is the one being fought.
    DB::Struct::WorldBoss::UserWorldBossData* getUserData() const;
    int getCurrentBossId() const;                                       ///< 0 before the table has loaded
    std::vector<DB::Struct::WorldBoss::UIData*> getUIDataList() const;  ///< each can be the data of "PopupWorldBoss"
    const DB::Struct::WorldBoss::UIData* getUIData(int worldBossId = 0) const;
    const DB::Struct::WorldBoss::InfoData* getInfoData(int worldBossId = 0) const;
    const DB::Struct::WorldBoss::MobStatData* getMobStatData(int mobId) const;
    std::vector<const DB::Struct::WorldBoss::MobData*> getMobDataList(int worldBossId = 0) const;

    // The fight.
    void beginPlay(Done done);
    void addSpawnMobObject(CharObject* mob);
    void clearSpawnMobObject() { spawnMobObjects_.clear(); }
    void addScore(const FloatsInteger& damage);
    FloatsInteger getTotalScore() const { return totalScore_; }
    void setScoreListener(ScoreListener* listener) { scoreListener_ = listener; }  ///< null for none
    void endPlay(const FloatsInteger& damage, Done done);

    void clearAll();

private:
    int resolve(int worldBossId) const { return worldBossId != 0 ? worldBossId : getCurrentBossId(); }
    void resetScore();
    void goBerserk(float rate);

    std::vector<CharObject*> spawnMobObjects_;  ///< their spawner removes them
    FloatsInteger totalScore_;
    FloatsInteger berserkDamage_;  ///< since the last berserk
    ScoreListener* scoreListener_ = nullptr;
};
