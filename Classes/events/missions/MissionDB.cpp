/*
 * Loads the guide and repeat missions from the local database and keeps the records that
 * MissionController works on through plain pointers. Loading hands each record to the controller
 * once both tables are filled. Afterwards the server's lists only mark what has been collected,
 * while the progress itself is counted by the controller.
 */
#include "events/missions/MissionDB.h"

#include "events/missions/MissionController.h"

namespace DB {

using Quest::ContentType;
using Struct::MissionData;
namespace json = engine::json;

namespace {

constexpr Column<MissionData> kColumns[] = {
    {"MissionId", &MissionData::MissionId},       {"GoalType", &MissionData::GoalType},
    {"MissionNo", &MissionData::MissionNo},       {"GoalQuantity", &MissionData::GoalQuantity},
    {"ItemCategory", &MissionData::ItemCategory}, {"RewardItemId", &MissionData::RewardItemId},
    {"Quantity", &MissionData::Quantity},         {"UseAchieve", &MissionData::UseAchieve},
    {"MissionName", &MissionData::MissionName},   {"Icon", &MissionData::Icon},
    {"DetailsText", &MissionData::DetailsText},   {"Description", &MissionData::Description},
};

}  // namespace

MissionDB::MissionDB()
{
    // The controller does the collecting.
    add<Op::CallbackData>("MissionDoRewardGuide", &MissionDB::answerNothing);
    add<Op::CallbackData>("MissionDoRewardRepeat", &MissionDB::answerNothing);
    addSyncEach("MissionSyncUserGuideList", &MissionDB::syncGuide);
    addSyncEach("MissionSyncUserRepeatList", &MissionDB::syncRepeat);
}

void MissionDB::clear()
{
    // The controller goes first because it holds pointers into both tables, which would dangle
    // once the rows are released.
    MissionController::getInstance()->init();
    guides_.clear();
    repeats_.clear();
}

void MissionDB::load(const TSqliteConnection& connection)
{
    guides_.load(connection, "SELECT * FROM tb_mission_guide", kColumns);
    readRows<MissionData>(connection, "SELECT * FROM tb_mission_repeat", kColumns, [this](MissionData&& row) {
        row.contentType = ContentType::Repeat;
        // Only the first row of a goal type is kept, since the controller's map has one repeat
        // mission per goal.
        if (!repeats_.findBy(&MissionData::GoalType, row.GoalType)) repeats_.add(std::move(row));
    });

    for (auto* rows : {&guides_, &repeats_}) {
        for (MissionData& mission : *rows) MissionController::getInstance()->addMissionData(mission.contentType, &mission);
    }
}

MissionData* MissionDB::find(ContentType type, int missionId) const
{
    return (type == ContentType::Guide ? guides_ : repeats_).find(missionId);
}

void MissionDB::syncGuide(const json::Value& record)
{
    // A listed step becomes achieved as well as collected, and this unlocks the step after it,
    // whose isLocked() reads the flag. Unknown ids are skipped.
    if (MissionData* mission = guides_.find(json::getInt(record, "MissionId"))) mission->achieved = mission->collected = true;
}

void MissionDB::syncRepeat(const json::Value& record)
{
    if (MissionData* mission = repeats_.find(json::getInt(record, "MissionId"))) mission->rewardCount = json::getInt(record, "RewardCount");
}

}  // namespace DB
