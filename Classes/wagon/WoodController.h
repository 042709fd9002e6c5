#pragma once

#include "foundation/FloatsInteger.h"
#include "foundation/Singleton.h"

/// Wood earned while the stage runs: a load every second, kept in the preferences until the server has it.
class WoodController : public Singleton<WoodController> {
public:
    /// Collected but not yet reported.
    struct Unreported {
        FloatsInteger wood;
        int times = 0;
    };

    void start();        ///< when a stage play has begun; the size of a load stays until the next start
    void collectWood();  ///< once a second, from the stage scene
    void stop();         ///< keeps what was collected so far

    FloatsInteger getWoodByHighZone(bool withCollectionBonus) const;  ///< one load, at normal speed and without buffs
    FloatsInteger getWoodAdReward(bool withCollectionBonus) const;    ///< what the wagon's ad pays

    static Unreported getUnreported();

    void dailyReset();

private:
    bool started_ = false;
    FloatsInteger load_;
    FloatsInteger fraction_;
};
