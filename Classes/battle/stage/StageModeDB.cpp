/*
 * Loads the zone tables and lays the player's progress, as sent by the server, over them. An
 * endless zone number is folded into one of a thousand rows, so a row's number, progress and
 * reward belong to whichever zone it represents at the moment. The constructor publishes the
 * queries and the sync handlers by name. The handlers for zones write into the rows and hand
 * pointers to them on to StageController, so the rows must outlive those pointers, and clear()
 * resets the controller first.
 */
#include "battle/stage/StageModeDB.h"

#include "app/EventLogManager.h"
#include "battle/stage/StageController.h"
#include "engine/core/Log.h"
#include "items/data/ItemCreator.h"
#include "items/data/Items.h"
#include "menu/UIMenuStateController.h"

using namespace engine;

namespace DB {

namespace {

using Zone = StageModeDB::Zone;
using Setting = StageModeDB::Setting;
using Reward = StageModeDB::Reward;
using DropCode = StageModeDB::DropCode;

constexpr int kTableZones = 1000;
constexpr int kGroupZones = 100;
constexpr int kLastStaticReward = 5000;  // after it, the same hundred rewards repeat

constexpr Column<Zone> kZoneColumns[] = {
    {"Id", &Zone::Id},
    {"Zone", &Zone::Zone},
    {"ZoneSettingId", &Zone::ZoneSettingId},
    {"MobSettingId", &Zone::MobSettingId},
    {"WaveADRate", &Zone::WaveADRate},
    {"WaveHPRate", &Zone::WaveHPRate},
    {"GoldBuffCost", &Zone::GoldBuffCost},
    {"StageCount", &Zone::StageCount},
};
// These members come from the server's answers, not from the table: syncZone() reads them into a
// row that load() has filled.
constexpr Column<Zone> kProgress[] = {
    {"ZoneNum", &Zone::ZoneNum},       {"PlayCount", &Zone::PlayCount}, {"MaxStage", &Zone::MaxStage},
    {"TotalCount", &Zone::TotalCount}, {"ClearZone", &Zone::ClearZone},
};
constexpr Column<Setting> kSettingColumns[] = {
    {"Id", &Setting::Id},
    {"AppearType", &Setting::AppearType},
    {"ZoneName", &Setting::ZoneName},
    {"Background", &Setting::Background},
    {"BGM", &Setting::BGM},
    {"SkinZoneTitle", &Setting::SkinZoneTitle},
};
constexpr Column<Reward> kRewardColumns[] = {
    {"Id", &Reward::Id},
    {"Zone", &Reward::Zone},
    {"ItemCategory", &Reward::ItemCategory},
    {"RewardItemId", &Reward::RewardItemId},
    {"Quantity", &Reward::Quantity},
    {"AdReward", &Reward::AdReward},
};
constexpr Column<DropCode> kDropCodeColumns[] = {{"ZoneNum", &DropCode::ZoneNum}, {"DropCode", &DropCode::DropCode}};

/// From 1 to the length of the cycle.
int placeInCycle(int number, int length) { return number % length == 0 ? length : number % length; }

}  // namespace

StageModeDB::StageModeDB()
{
    add<Op::GetData>("GetZoneSettingData", &StageModeDB::getZoneSettingData, "ZoneSettingId");
    add<Op::GetData>("GetStageData", &StageModeDB::getStageData, "ZoneNumber");
    add<Op::GetData>("DB::Query::Renew::Mode::Stage::SetStageData", &StageModeDB::setStageData, "ZoneNumber");
    add<Op::GetData>("DB::Query::Renew::Mode::Stage::GetStageDropData", &StageModeDB::getStageDropData, "ZoneNumber");
    add<Op::GetList>("GetZoneSettingDataList", &StageModeDB::getZoneSettingDataList);
    add<Op::GetList>("GetStageDataList", &StageModeDB::getStageDataList, "ZoneNumber");
    add<Op::Sync>("SyncUserZoneList", &StageModeDB::syncUserZoneList);
    add<Op::Sync>("SyncUserZoneData", &StageModeDB::syncUserZoneData);
    add<Op::Sync>("SyncUserLastZoneData", &StageModeDB::syncUserLastZoneData);
    addSyncEach("SyncUserZoneRewardList", &StageModeDB::syncZoneReward);
    addSyncEach("SyncUserStageEndPlay", &StageModeDB::syncDrop);
}

void StageModeDB::load(const TSqliteConnection& connection)
{
    // Combined with &=, which evaluates its right side in any case, so a missing table does not
    // keep the others from loading.
    bool isWhole = settings_.load(connection, "SELECT * FROM tb_zone_setting_new_last", kSettingColumns);
    isWhole &= staticRewards_.load(connection, "SELECT * FROM tb_zone_reward_static_new_last", kRewardColumns);
    isWhole &= repeatingRewards_.load(connection, "SELECT * FROM tb_zone_reward_repeatable_new_last", kRewardColumns);
    isWhole &= dropCodes_.load(connection, "SELECT * FROM tb_zone_drop_code", kDropCodeColumns);
    isWhole &= zones_.load(connection, "SELECT * FROM tb_zone_new_last", kZoneColumns);
    if (!isWhole) log::info("The content lacks a table of the zones");

    // Only now are both tables in place. The rows hold pointers into settings_, null where the id
    // is not found.
    for (Zone& zone : zones_) zone.setting = settings_.find(zone.ZoneSettingId);
}

void StageModeDB::clear()
{
    StageController::getInstance()->reset();  // it points at the zones
    zones_.clear();
    settings_.clear();
    staticRewards_.clear();
    repeatingRewards_.clear();
    dropCodes_.clear();
}

int StageModeDB::getTableZone(int zoneNumber) { return placeInCycle(zoneNumber, kTableZones); }

void StageModeDB::linkReward(Zone& zone, int zoneNumber) const
{
    // Up to 5000 a number is looked up as it is, so 1001 does not share the reward of 1. Beyond
    // that, 5250 uses row 250 and thus place 50.
    const Reward* reward =
        zoneNumber > kLastStaticReward ? repeatingRewards_.find(placeInCycle(zone.Zone, kGroupZones)) : staticRewards_.find(zoneNumber);
    if (reward) zone.reward = reward;
}

Zone* StageModeDB::getStageData(int zoneNumber)
{
    Zone* zone = zones_.find(getTableZone(zoneNumber));
    if (zone) linkReward(*zone, zoneNumber);
    return zone;
}

Zone* StageModeDB::setStageData(int zoneNumber)
{
    Zone* zone = getStageData(zoneNumber);
    if (!zone) return nullptr;
    // Renumbering affects every holder of this pointer, since one row serves 1, 1001, 2001 and so
    // on.
    zone->ZoneNum = zoneNumber;
    zone->ClearZone = zone->TotalCount = zone->PlayCount = 0;
    zone->MaxStage = 1;
    return zone;
}

std::vector<Zone*> StageModeDB::getStageDataList(int zoneNumber)
{
    // A round hundred closes its group: 300 has place 100, so `before` is 200 and the list runs
    // from 201 to 300, just as for 250.
    const int before = zoneNumber - placeInCycle(zoneNumber, kGroupZones);
    std::vector<Zone*> group;
    for (int place = 1; place <= kGroupZones; ++place) {
        if (Zone* zone = getStageData(before + place)) group.push_back(zone);
    }
    return group;
}

// --- The server's answers

Zone* StageModeDB::syncZone(const json::Value& object)
{
    Zone* zone = getStageData(json::getInt(object, "ZoneNum"));
    if (!zone) return nullptr;
    // ZoneNum must be read before addUserPlayData(), which files the zone under it and compares it
    // with the highest.
    readRecord(object, kProgress, *zone);
    StageController::getInstance()->addUserPlayData(zone);
    return zone;
}

void StageModeDB::syncUserZoneList(const json::Value& list)
{
    auto* stage = StageController::getInstance();
    // The length also limits how far back syncUserLastZoneData() lets the player continue.
    stage->setUserPlayDataCount(int(json::items(list).size()));
    // The zones may come in any order, because addUserPlayData() keeps the highest.
    for (const auto& object : json::items(list)) syncZone(object);

    if (const Zone* highest = stage->getHighStageData()) UIMenuStateController::getInstance()->initUserContent(highest->ZoneNum);
    logDeed("af_activate");
}

void StageModeDB::syncUserZoneData(const json::Value& object)
{
    if (!json::hasMembers(object)) return;
    if (Zone* zone = syncZone(object)) StageController::getInstance()->setPlayStageData(zone);
}

/// The player continues in an earlier zone only if moving there would be allowed now.
void StageModeDB::syncUserLastZoneData(const json::Value& object)
{
    if (!json::hasMembers(object)) return;
    const int last = json::getInt(object, "ZoneNum");
    // Found directly rather than through getStageData(), which would relink the row's reward.
    Zone* zone = zones_.find(getTableZone(last));
    if (!zone) return;

    auto* stage = StageController::getInstance();
    Zone* highest = stage->getHighStageData();
    const auto isInReach = [&] {
        const int back = highest->ZoneNum - last;
        return back > 0 && back < stage->getUserPlayDataCount() && back % StageController::kMoveStep == 0;
    };
    // isInReach() dereferences `highest`, so the null test must come first. With 130 as the
    // highest and 130 zones listed, 90 is 40 back and accepted; 95 is 35 back, no multiple of 20,
    // and the player starts in 130 instead.
    stage->setPlayStageData(stage->IsPlayList(last) && (!highest || isInReach()) ? zone : highest);
}

void StageModeDB::syncZoneReward(const json::Value& object)
{
    // Only cleared zones whose reward has not been taken go on the controller's list.
    if (json::getInt(object, "Reward") == 1 || json::getInt(object, "ClearZone") == 0) return;
    StageController::getInstance()->addEnabledCollectStageRewardMap(json::getInt(object, "ZoneNum"));
}

/// The resource sync includes all other drops.
void StageModeDB::syncDrop(const json::Value& entry)
{
    // Equipment needs both its item id and an id of its own; any other entry is ignored here.
    const auto drop = RewardList::read(entry);
    if (drop.ItemCategory == ItemCategory::Equipment && drop.ItemId != 0 && drop.Id != 0) ItemCreator::createItem(drop);
}

}  // namespace DB
