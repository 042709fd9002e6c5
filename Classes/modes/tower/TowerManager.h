#pragma once

#include "foundation/Singleton.h"
#include "modes/tower/TowerData.h"
#include "net/ServerAnswer.h"

#include <map>
#include <vector>

namespace DB::Struct {
struct VIPData;
}

/// The tower that the player climbs: always the floor above the highest one cleared, for one ticket per try.
/// The tower table owns the records until a restart.
class TowerManager : public Singleton<TowerManager> {
public:
    using Floor = DB::Struct::Tower::LevelData;
    using Record = DB::Struct::Tower::UserData;
    using Done = AnswerCallback;                         ///< −1 if nothing was done
    using RecordDone = engine::Callback<void(Record*)>;  ///< null if nothing was done
    using PageDone = engine::Callback<void(const std::vector<DB::Struct::Tower::RankData*>&)>;

    void initTower(RecordDone done);                          ///< calls back with the first tower's record and this period's tickets
    void setDungeonId(int towerId) { dungeonId_ = towerId; }  ///< the tower used by everything below

    // Null if there is none. Rank 0 is the next floor to fight.
    std::vector<Record*> getUserTowerDataList() const;
    Record* getUserTowerData() const;
    const Floor* getTowerLevelData(int rank) const;
    const Floor* getPlayFloor() const { return getTowerLevelData(0); }
    std::vector<Floor*> getTowerLevelList() const;  ///< highest first
    const DB::Struct::Renew::ZoneSetData* getTowerSettingData(int rank) const;
    int getLastRankEnterCount() const;  ///< failed tries at the next floor
    int getLastClearRank() const;       ///< the floor cleared by the last fight; 0 if it was lost

    const DB::Struct::VIPData* getVIPData() const { return vipData_; }  ///< the tower's pass
    void setVIPData(const DB::Struct::VIPData* pass) { vipData_ = pass; }

    // The fight.
    static float getPlayTime();  ///< of the last fight; at least a second
    void beginPlay(Done done);
    void endPlay(bool clear, Done done);  ///< the code is always 0
    void instancePlay(Done done);         ///< gives up the floor without a fight
    void buyTowerEnterTicket(RecordDone done);

    // Rewards of cleared floors, shown with the answer.
    void collectReward(const Floor* floor, RecordDone done);
    void collectVIPReward(const Floor* floor, RecordDone done);
    bool isEnabledCollectAll() const { return !getCollectableRanks().empty(); }
    void collectRewardAll(Done done);  ///< floor by floor, shown as one total

    // Pages of this season's ranking and of the last one's.
    void callbackRecordList(PageDone done);
    void nextRecordList(PageDone done);
    void callbackPrevRecordList(PageDone done);
    void prevNextRecordList(PageDone done);

    void dailyReset();

private:
    bool isReached(const Floor* floor) const;  ///< cleared, and with a reward
    std::vector<int> getCollectableRanks() const;
    void floorCleared(int towerId);

    int dungeonId_ = 0;
    std::map<int, int> bestRanks_;  ///< by tower: the highest floor reported to the goals
    std::map<int, int> lastClearRanks_;
    int rankPageNo_ = 0;
    int prevRankPageNo_ = 0;
    const DB::Struct::VIPData* vipData_ = nullptr;
};
