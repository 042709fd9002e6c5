#pragma once

#include "battle/stage/StageModeData.h"
#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// Which zone and stage the player is in.
class StageController : public Singleton<StageController> {
public:
    using Zone = DB::Struct::Renew::StageModeData;

    // Both are null until the player's zones are known.
    Zone* getPlayStageData() const { return playedZone_; }
    void setPlayStageData(Zone* zone) { playedZone_ = zone; }
    Zone* getHighStageData() const { return highestZone_; }
    void setHighStageData(Zone* zone) { highestZone_ = zone; }

    int getWave() const { return wave_; }  ///< from 1; 100 is the zone's boss
    void setWave(int wave) { wave_ = wave; }

    bool isAutoMode() const { return autoMode_; }  ///< bosses are challenged without asking
    void setStageAutoMode(bool on, [[maybe_unused]] bool send)
    {
        PENDING("telling the server");
        autoMode_ = on;
    }

    bool isStageBoss() const { return stageBoss_; }  ///< the zone's boss is being fought
    void setStageBoss(bool on) { stageBoss_ = on; }
    bool isRelayBoss() const { return relayBoss_; }
    void setStageRelayBoss(bool on)
    {
        PENDING("only once that content is open");
        relayBoss_ = on;
    }
    bool resetStageBoss()  ///< no boss is fought, challenged or relayed
    {
        PENDING("the flags of the challenge");
        stageBoss_ = false;
        relayBoss_ = false;
        return true;
    }

    void dailyReset() { *this = {}; }

private:
    Zone* playedZone_ = nullptr;
    Zone* highestZone_ = nullptr;
    int wave_ = 0;
    bool autoMode_ = false;
    bool stageBoss_ = false;
    bool relayBoss_ = false;
};
