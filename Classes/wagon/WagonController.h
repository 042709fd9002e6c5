#pragma once

#include "engine/core/Callback.h"
#include "foundation/DelegateList.h"
#include "foundation/Singleton.h"
#include "wagon/WagonData.h"

#include <memory>

class TimeObject;

/// Shows the gold in the wagon. Unregisters itself when destroyed.
class WagonDelegate : public Delegate {
public:
    virtual void wagonUpdate(FloatsInteger gold) = 0;

protected:
    ~WagonDelegate() = default;
};

/// The gold in the wagon, calculated every five seconds from the server's clock, and what the player can do with the wagon.
class WagonController : public Singleton<WagonController> {
public:
    using Wagon = DB::Struct::WagonInfoData;
    using Done = engine::Callback<void(Wagon*)>;  ///< null after a refusal or a failure

    static constexpr int kContentId = 41000;

    Wagon* getWagonData() const { return wagon_; }  ///< null until the server has sent it
    FloatsInteger getEnabledCollectGold() const { return gold_; }
    FloatsInteger getPayout() const;  ///< what a collection of that gold pays, with all bonuses
    bool isEnalbedUpgrade() const { return wagon_ && wagon_->isUpgradeReady(); }
    bool canAffordNextStep() const;  ///< whether there is one and enough wood for it

    void collectWagon(Done done);
    void buildupWagon(Done done);
    void gradeupWagon(Done done);
    void showAdReward(Done done);
    void loadWagonData(Done done);

    void addDelegate(WagonDelegate* delegate) { delegates_.add(delegate); }
    void removeDelegate(WagonDelegate* delegate) { delegates_.remove(delegate); }

    void initData(Wagon* wagon);  ///< from the table; starts the tick
    void saveRewardGold();        ///< calculates the gold and tells the delegates
    void syncWagonTime();         ///< the same, and the next tick comes five seconds from now
    void dailyReset();

    WagonController();
    ~WagonController();

private:
    Wagon* wagon_ = nullptr;
    FloatsInteger gold_;
    DelegateList<WagonDelegate> delegates_;
    std::unique_ptr<TimeObject> tick_;
};
