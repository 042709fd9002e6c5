#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "events/missions/QuestData.h"

namespace DB {

/// Daily quests and achievements, with the server's counts and rewards.
class QuestDB : public UnitData {
public:
    static constexpr Type kType = Quest;

    QuestDB();
    void clear() override;

    std::vector<Struct::QuestData*> getDailies();  ///< sorted by their sort number
    std::vector<Struct::QuestData*> getAchievements();
    void beginDay();  ///< no quest of the new day has any progress yet
    const Struct::AchieveLevelData* getAchieveLevelData(int achieveId, int difficulty);

private:
    void load(const TSqliteConnection& connection) override;
    void reloadAchieveData(Struct::QuestData& achievement, int level);

    void syncGoals(const engine::json::Value& list);
    void syncAchievement(const engine::json::Value& record);
    void syncDailyReward(const engine::json::Value& record);
    void syncDailyTaken(const engine::json::Value& record);
    Struct::QuestData* dailyOf(const engine::json::Value& record) const;

    Rows<Struct::QuestData> dailies_;
    Rows<Struct::QuestData> achievements_;
    Rows<Struct::AchieveLevelData> levels_;
};

}  // namespace DB
