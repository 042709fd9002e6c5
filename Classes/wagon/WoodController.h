#pragma once

#include "foundation/FloatsInteger.h"
#include "foundation/Singleton.h"

#include <memory>
#include <vector>

/// Wood earned while the stage runs: a load every second, kept in the preferences until the server has it.
class WoodController : public Singleton<WoodController> {
public:
    /// What has been collected and not yet reported.
    struct Unreported {
        FloatsInteger wood;
        int times = 0;
    };
    /// The part of it that a request is carrying. No other request takes that part along while this lasts.
    using Report = std::shared_ptr<const Unreported>;

    void start();        ///< when a stage play has begun; the size of a load stays until the next start
    void collectWood();  ///< once a second, from the stage scene
    void stop();         ///< keeps what was collected so far

    FloatsInteger getWoodByHighZone(bool withCollectionBonus) const;  ///< one load, at plain speed and without buff
    FloatsInteger getWoodAdReward(bool withCollectionBonus) const;    ///< what the wagon's ad pays

    static Unreported getUnreported();
    Unreported getUnsent() const;  ///< without what is under way
    Report makeReport();           ///< of all that is unsent; it stays on the device for now
    void reported(Report report);  ///< the server has it; what came in meanwhile stays
    void restoreUnderWay();        ///< after the end of a play has emptied the counters

    void dailyReset();

private:
    Unreported getUnderWay() const;

    std::vector<std::weak_ptr<const Unreported>> reports_;
    bool started_ = false;
    FloatsInteger load_;
    FloatsInteger fraction_;
};
