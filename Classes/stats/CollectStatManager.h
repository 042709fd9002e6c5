#pragma once

#include "foundation/Singleton.h"

#include <map>
#include <vector>

namespace DB::Struct {
struct CollectTypeData;
}

/// The kinds of income that the collection raises. Sent as plain numbers.
struct CollectType {
    enum : int { None = 0, Gold = 1, Ruby = 2, Key = 3, KCoin = 4, Offline = 5, Wood = 6, Stone = 10, Relic = 11 };
};

/// The bonuses on income that the player's artifacts and party passives give, and their report to the server.
class CollectStatManager : public Singleton<CollectStatManager> {
public:
    using Rates = std::map<int, int>;  ///< by CollectType; 10000 doubles an amount

    int getStatRate(int collectType) const;
    const Rates& getStatRateMap() const { return rates_; }  ///< a lost bonus stays in it as 0
    const DB::Struct::CollectTypeData* getCollectStatTypeData(int collectType) const;
    int getStageWoodBuff() const { return 0; }  ///< the collection raises a stage's wood only by its rate

    // An item counts only at the grade of the last call, and `count` is its level. Item 0 and state 3 change nothing.
    void updateStat(int itemId, int grade, int count, int state);
    void updateStatWithoutSendServer(int itemId, int grade, int count, int state);
    void removeStat(int itemId, int grade, int state);

    void updateServer();  ///< sends one report for all changes in a frame, and none if the rates haven't changed
    void dailyReset() { *this = {}; }

private:
    struct Item {
        int grade = 0;
        Rates rates;
    };

    bool setItem(int itemId, int grade, int count, int state);
    void sumRates();
    void report();

    std::map<int, Item> items_;
    Rates rates_;
    std::vector<int> reported_;
    bool isReportDue_ = false;
};
