#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "modes/dungeon/ModeData.h"

namespace DB {

/// The levels of the boss, relic, daily and treasure dungeons, with the player's progress and tickets.
class ModeDB : public UnitData {
public:
    static constexpr Type kType = Mode;
    static constexpr int kTicketsAreStale = 6;  ///< a sync's result: the day has changed since they were counted

    using Boss = Struct::Renew::BossModeData;
    using Daily = Struct::Renew::DailyModeData;
    using Treasure = Struct::Renew::TreasureModeData;
    using TreasureGroup = Struct::Renew::TreasureModeGroupData;
    using TreasureUpgrade = Struct::Renew::TreasureModeUpgradeData;
    using Bought = engine::Callback<void(Treasure*)>;  ///< null if there was no ticket

    ModeDB();
    void clear() override;

    // The lists of groups and dungeons have one level for each. No list is sorted.
    Boss* getBossData(int dungeonType, int group, int rank);
    std::vector<Boss*> getBossGroupList(int dungeonType);
    std::vector<Boss*> getBossDataList(int dungeonType, int group);  ///< if a rank has several rows, a random one

    Daily* getDailyData(int dungeonId, int rank);
    std::vector<Daily*> getDailyDataList(int dungeonId);
    std::vector<Daily*> getDailyDataListByELType();

    Treasure* getTreasureData(int dungeonId, int difficulty);
    TreasureUpgrade* getTreasureLvData(int level) const { return upgrades_.find(level); }
    TreasureGroup* getTreasureGroupData(int groupId) const { return groups_.find(groupId); }
    std::vector<Treasure*> getTreasureGroupList();
    std::vector<Treasure*> getTreasureDataList(int dungeonId);
    void resetTreasureData();  ///< forgets the dealt cards and the pick

    // The parameters are "PlayType" and "DungeonCode". The caller handles the price.
    void buyTreasureTicket(const engine::ValueMap& parameters, Bought done);
    void buyTreasureTicketAD(const engine::ValueMap& parameters, Bought done);

private:
    using Json = engine::json::Value;
    using Cost = Struct::Renew::TreasureModeCostData;

    void load(const TSqliteConnection& connection) override;
    void loadBossLevels(const TSqliteConnection& connection);
    void loadDailyLevels(const TSqliteConnection& connection);
    void loadTreasureLevels(const TSqliteConnection& connection);

    // ModeSyncs.cpp
    void addSyncs();
    void syncUserBossRecord(const Json& record);
    void syncUserBossData(const Json& result);
    void shareProgress(const Boss& level);
    void syncDailyDataList(const Json& list);
    void syncUserDailyData(const Json& result);
    int syncUserDailyDungeonNow(const Json& list);
    void syncUserDailyTicket(const Json& record);
    void syncBuyTicketCost(const Json& list);
    void syncUserTreasureTicket(const Json& record);
    void syncUserTreasureLevel(const Json& record);
    void syncTreasureLevel(const Json& record);
    void syncUserTreasureData(const Json& result);
    int syncUserTreasureList(const Json& list);
    void syncSelectGroupTreasureData(const Json& record);
    void syncSelectTreasureData(const Json& record);
    void setTreasureLevel(Treasure& row, int level) const;
    void dealGroup(const TreasureGroup& group);
    bool pickTreasure(int dungeonId);
    void resetTreasureDataThen(const RowCallback& done);

    Rows<Boss> bosses_;
    Rows<Daily> dailies_;
    Rows<Treasure> treasures_;
    Rows<TreasureGroup, &TreasureGroup::GroupId> groups_;
    Rows<TreasureUpgrade, &TreasureUpgrade::Level> upgrades_;
    Rows<Cost, &Cost::ExtraCount> extraCosts_;
    Treasure* ticketHolder_ = nullptr;  ///< set by each sync of the treasure tickets
};

}  // namespace DB
