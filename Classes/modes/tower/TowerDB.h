#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "modes/tower/TowerData.h"
#include "net/ServerAnswer.h"

namespace DB {

/// The towers with their floors and rewards, the player's records in them, and the last page of each ranking.
class TowerDB : public UnitData {
public:
    static constexpr Type kType = Tower;

    using Floor = Struct::Tower::LevelData;
    using Record = Struct::Tower::UserData;
    using Place = Struct::Tower::RankData;
    using Done = engine::Callback<void(Record*)>;  ///< null if nothing was sent, otherwise the record, even after a refusal
    using PageDone = engine::Callback<void(const std::vector<Place*>&)>;  ///< by place; valid until that ranking's next page

    TowerDB();
    void clear() override;

    Floor* getLevelData(int towerId, int rank);
    std::vector<Floor*> getLevelList(int towerId);  ///< highest first
    std::vector<Record*> getTowerList() { return records_.all(); }
    Record* findRecord(int towerId) const { return records_.find(towerId); }

    void callbackBuyEnterTicket(int towerId, Done done);
    void callbackCollectReward(int towerId, int rank, Done done) { collectAndShow(false, towerId, rank, std::move(done)); }
    void callbackCollectVIPReward(int towerId, int rank, Done done) { collectAndShow(true, towerId, rank, std::move(done)); }
    void collect(bool ofPass, int towerId, int rank, AnswerCallback done);  ///< leaves the rewards to the caller
    void callUserRankingList(int towerId, int page, PageDone done) { askPage(false, towerId, page, std::move(done)); }
    void callUserPrevRankingList(int towerId, int page, PageDone done) { askPage(true, towerId, page, std::move(done)); }

private:
    void load(const TSqliteConnection& connection) override;
    void collectAndShow(bool ofPass, int towerId, int rank, Done done);
    void askPage(bool previous, int towerId, int page, PageDone done);
    void relink(Record& record);

    void syncTowerResource(const engine::json::Value& tower);
    void syncUserTowerData(const engine::json::Value& object);
    void syncEnterTicketData(const engine::json::Value& object);
    void syncEnterTicketCost(const engine::json::Value& object);
    void syncUserReward(const engine::json::Value& object);
    void ignore(const engine::json::Value&) {}
    void syncUserRankingList(const engine::json::Value& list);
    void syncUserPrevRankingList(const engine::json::Value& list);

    Rows<Struct::Tower::InfoData> towers_;
    Rows<Floor> floors_;
    Rows<Struct::Tower::RewardData> rewards_;
    Rows<Struct::Tower::CostData, &Struct::Tower::CostData::ExtraCount> costs_;
    Rows<Record, &Record::DungeonTowerId> records_;
    std::vector<Place> ranking_;
    std::vector<Place> prevRanking_;
};

}  // namespace DB
