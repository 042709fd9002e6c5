/*
 * Holds the daily quests, the achievements and the achievement levels, and merges the server's
 * messages into them. Loading fills the tables and registers the records with QuestController,
 * which keeps pointers to them. A sync message changes the record first, and for daily quests the
 * controller's entry is then reloaded from it. An achievement has one record, which is rewritten
 * with the numbers of its current level whenever a level is collected. Goal totals are also passed
 * on to MissionController, so quests and missions count from the same message.
 */
#include "events/missions/QuestDB.h"

#include "app/TimeManager.h"
#include "events/missions/MissionController.h"
#include "events/missions/QuestController.h"

namespace DB {

using Quest::ContentType;
using Struct::AchieveLevelData;
using Struct::QuestData;
namespace json = engine::json;

namespace {

constexpr Column<QuestData> kDailyColumns[] = {
    {"Id", &QuestData::Id},
    {"SortNum", &QuestData::SortNum},
    {"GoalType", &QuestData::GoalType},
    {"GoalQuantity", &QuestData::GoalQuantity},
    {"ReqZone", &QuestData::ReqZone},
    {"ItemCategory", &QuestData::ItemCategory},
    {"RewardItemId", &QuestData::RewardItemId},
    {"RewardQuantity", &QuestData::RewardQuantity},
    {"QuestName", &QuestData::QuestName},
    {"Icon", &QuestData::Icon},
    {"Description", &QuestData::Description},
};

constexpr Column<QuestData> kAchievementColumns[] = {
    {"Id", &QuestData::Id},
    {"SortNum", &QuestData::SortNum},
    {"GoalType", &QuestData::GoalType},
    {"MaxDifficulty", &QuestData::MaxDifficulty},
    {"ItemCategory", &QuestData::ItemCategory},
    {"RewardItemId", &QuestData::RewardItemId},
    {"QuestName", &QuestData::QuestName},
    {"Icon", &QuestData::Icon},
    {"Description", &QuestData::Description},
};

constexpr Column<AchieveLevelData> kLevelColumns[] = {
    {"Id", &AchieveLevelData::Id},
    {"AchieveId", &AchieveLevelData::AchieveId},
    {"Difficulty", &AchieveLevelData::Difficulty},
    {"GoalQuantity", &AchieveLevelData::GoalQuantity},
    {"RewardQuantity", &AchieveLevelData::RewardQuantity},
};

// The checker reports that a daily reset is due since the given time, so the negation means that
// the record still belongs to the current day.
bool isToday(const json::Value& record, std::string_view timeName)
{
    const auto* time = TimeManager::getInstance();
    return !time->isResetChecker(ResetType::Daily, time->getTimeStamp(json::getText(record, timeName)));
}

}  // namespace

QuestDB::QuestDB()
{
    add<Op::GetList>("GetQuestDailyList", &QuestDB::getDailies);
    add<Op::GetList>("GetQuestAchieveList", &QuestDB::getAchievements);
    // The goal list is taken whole, not record by record, because syncGoals forwards it to
    // MissionController in one piece.
    add<Op::Sync>("SyncUserQuestList", &QuestDB::syncGoals);
    add<Op::Sync>("SyncDoUserAchieve", &QuestDB::syncAchievement);
    add<Op::Sync>("SyncDoUserDaily", &QuestDB::syncDailyTaken);
    addSyncEach("SyncUserAchieveReward", &QuestDB::syncAchievement);
    addSyncEach("SyncUserDailyReward", &QuestDB::syncDailyReward);
}

void QuestDB::clear()
{
    // The controller must drop its pointers before the rows they point to are released.
    QuestController::getInstance()->dailyReset();
    dailies_.clear();
    achievements_.clear();
    levels_.clear();
}

void QuestDB::load(const TSqliteConnection& connection)
{
    dailies_.load(connection, "SELECT * FROM tb_quest_daily", kDailyColumns);
    // The levels have to be loaded before the achievements are prepared below, because
    // reloadAchieveData reads its numbers from them.
    levels_.load(connection, "SELECT * FROM tb_quest_achieve_level", kLevelColumns);
    achievements_.load(connection, "SELECT * FROM tb_quest_achieve", kAchievementColumns);

    auto* quests = QuestController::getInstance();
    for (QuestData& daily : dailies_) quests->init(ContentType::Daily, &daily);
    for (QuestData& achievement : achievements_) {
        // Records start out as Daily, so the type is set before anything asks for it. Level 1 then
        // supplies the goal and reward quantities, which the achievement's own columns lack.
        achievement.contentType = ContentType::Achievement;
        reloadAchieveData(achievement, 1);
        quests->init(ContentType::Achievement, &achievement);
    }
}

std::vector<QuestData*> QuestDB::getDailies() { return sortedBy(dailies_.all(), &QuestData::SortNum); }

std::vector<QuestData*> QuestDB::getAchievements() { return sortedBy(achievements_.all(), &QuestData::SortNum); }

void QuestDB::beginDay()
{
    for (QuestData& daily : dailies_) {
        daily.userCount = 0;
        daily.rewarded = false;
        // The reload also clears the controller's local count, which would otherwise carry
        // yesterday's actions into the new day.
        QuestController::getInstance()->reloadDailyData(&daily);
    }
}

const AchieveLevelData* QuestDB::getAchieveLevelData(int achieveId, int difficulty)
{
    return levels_.findBy([](const AchieveLevelData& row) { return std::pair(row.AchieveId, row.Difficulty); },
                          std::pair(achieveId, difficulty));
}

// A finished achievement shows its top level.
void QuestDB::reloadAchieveData(QuestData& achievement, int level)
{
    // Level 0 leaves the record as it is.
    if (level == 0) return;
    // With 5 levels, level 3 shows row 3 and is not rewarded, while level 6 means that all are
    // collected and shows row 5. If the row is missing, only this flag changes.
    achievement.rewarded = level > achievement.MaxDifficulty;
    const AchieveLevelData* row = getAchieveLevelData(achievement.Id, std::min(level, achievement.MaxDifficulty));
    if (!row) return;
    achievement.Difficulty = row->Difficulty;
    achievement.GoalQuantity = row->GoalQuantity;
    achievement.RewardQuantity = row->RewardQuantity;
}

void QuestDB::syncGoals(const json::Value& list)
{
    for (const auto& counts : json::items(list)) {
        const int goal = json::getInt(counts, "GoalType");
        if (QuestData* achievement = achievements_.findBy(&QuestData::GoalType, goal))
            achievement->userCount = json::getInt64(counts, "Quantity");
        if (QuestData* daily = dailies_.findBy(&QuestData::GoalType, goal)) {
            // A count from an earlier day is worth 0 today. Today's is capped at the goal, so 14
            // of 10 is kept as 10, whereas the achievement above keeps its full total.
            daily->userCount = isToday(counts, "AchieveTime") ? std::min(json::getInt(counts, "Daily"), daily->GoalQuantity) : 0;
            QuestController::getInstance()->reloadDailyData(daily);
        }
    }
    MissionController::getInstance()->syncMissionGoalCountByServer(list);
}

void QuestDB::syncAchievement(const json::Value& record)
{
    // The level to show is the one after the highest collected. With 5 levels, 0 gives 1, 2 gives
    // 3, and 5 or more gives 6, which marks the achievement as finished.
    if (QuestData* achievement = achievements_.find(json::getInt(record, "AchieveId")))
        reloadAchieveData(*achievement, std::min(json::getInt(record, "ReachDifficulty"), achievement->MaxDifficulty) + 1);
}

QuestData* QuestDB::dailyOf(const json::Value& record) const
{
    QuestData* daily = dailies_.find(json::getInt(record, "QuestDailyId"));
    // The goal type must match as well as the id, so a record that disagrees with the loaded table
    // is ignored.
    return daily && daily->GoalType == json::getInt(record, "GoalType") ? daily : nullptr;
}

void QuestDB::syncDailyReward(const json::Value& record)
{
    QuestData* daily = dailyOf(record);
    if (!daily) return;
    // A reward taken on an earlier day leaves the quest open for today.
    daily->rewarded = isToday(record, "UpdatedAt");
    QuestController::getInstance()->reloadDailyData(daily);
}

void QuestDB::syncDailyTaken(const json::Value& record)
{
    QuestData* daily = dailyOf(record);
    if (!daily) return;
    // The count is raised to the goal so that the quest also reads as done. The controller's entry
    // is not touched here: QuestController reloads it when its request is answered.
    daily->userCount = daily->GoalQuantity;
    daily->rewarded = true;
}

}  // namespace DB
