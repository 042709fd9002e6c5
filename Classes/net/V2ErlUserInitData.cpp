/*
 * Loads the player's data after the login with a single request and distributes it. The answer is
 * a list of commands, and a table leads from each id to its destination: a sync step of a data
 * table, a manager's method or a function. Where an id has several rows, the later ones can build
 * on what the earlier ones stored. The request is a Snapshot, so an answer that was overtaken by a
 * change is requested again before anything of it is applied.
 */
#include "net/V2ErlUserInitData.h"

#include "data/DataHelper.h"
#include "events/rewards/MessageManager.h"
#include "events/rewards/OffRewardManager.h"
#include "events/rewards/TimeRewardManager.h"
#include "items/data/Items.h"
#include "net/Answers.h"
#include "net/CommandHandlers.h"
#include "net/requests/economy/WagonRequests.h"
#include "party/PartyPassiveDB.h"
#include "purchase/packs/ChainPackController.h"
#include "purchase/packs/FirstChargeRewardController.h"

using namespace engine;
using DB::UnitData;

namespace GameServer {
namespace {

// Only the first entry of the list is used. If there is none, or it isn't an object, the present
// rules stay and nothing is reloaded.
void setOfflineReward(const json::Value& data)
{
    const auto list = json::items(commandList(data));
    if (list.empty() || !list[0].IsObject()) return;
    const auto read = [&](const char* name) { return json::getInt(list[0], name); };
    auto* offline = OffRewardManager::getInstance();
    // Replaces all rules together, so a field that isn't named here goes back to its default.
    // LimitOfftime is the one whose name in the answer differs: it is read from "MaxTime".
    offline->rules = {.MobRate = read("MobRate"),
                      .WoodRate = read("WoodRate"),
                      .KeyDuration = read("KeyDuration"),
                      .KeyCount = read("KeyCount"),
                      .KCoinDuration = read("KCoinDuration"),
                      .KCoinCount = read("KCoinCount"),
                      .LimitOfftime = read("MaxTime")};
    // Has to follow the assignment, so that the reload works with the new rules.
    offline->reloadOffReward();
}

// Its row stands directly behind the one that syncs PartyPassive under the same id, because the
// settlement looks up levels in that table. In front of it, the levels from before this answer
// would be used. The data itself isn't needed here.
void settleCarriedKCoin(const json::Value&)
{
    CarriedEarnings::settleCutOff(CarriedEarnings::kKCoin, [](int id) { return DB::table<DB::PartyPassiveDB>().getLevel(id); });
}

/// All of the player's data that is sent only once, after the login. Some lists go to two tables, in this order.
constexpr CommandRow rows[] = {
    {10035, UnitData::PartyPassive, "SyncDataList"},
    {10035, settleCarriedKCoin},
    {10036, UnitData::Artifact, "SyncItemList"},
    {10037, UnitData::Skin, "SyncSkinList"},
    {10039, UnitData::Equipment, "SyncItemList"},
    {10040, UnitData::StageMode, "SyncUserZoneRewardList"},
    {10041, UnitData::StageMode, "SyncUserZoneList"},
    {10042, UnitData::FormationStat, "SyncFormationStatGroupDataList"},
    {10043, UnitData::Mode, "SyncUserBossDataList"},
    {10045, UnitData::Mode, "RenewSyncUserTreasureLevelList"},
    {10046, UnitData::DailyGift, "SyncUserData"},
    {10047, UnitData::EventDailyGift, "SyncUserData"},
    {10048, UnitData::Shop, "SyncUserSpecialList"},
    {10049, UnitData::Shop, "SyncUserBoxList"},
    {10050, UnitData::Shop, "SyncUserStoneHeroList"},
    {10051, UnitData::Shop, "SyncContractUserDataList"},
    {10052, UnitData::Mission, "MissionSyncUserGuideList"},
    {10053, UnitData::Mission, "MissionSyncUserRepeatList"},
    {10057, UnitData::GameContent, "SyncUserCompleteList"},
    {10057, UnitData::GameContent, "SyncUserTutorialList"},
    {10058, UnitData::GameContent, "SyncUserTipList"},
    {10059, UnitData::Cartoon, "SyncUserCartoonList"},
    {10060, UnitData::Advertise, "SyncUserAdvertiseList"},
    {10061, UnitData::Ranking, "SyncUserRankEventList"},
    {10062, UnitData::Ranking, "SyncUserRewardList"},
    {10063, UnitData::Tower, "SyncUserTowerList"},
    {10064, UnitData::Tower, "SyncUserRewardTowerList"},
    {10065, UnitData::Wagon, "WagonSyncUserDataList"},
    {10065, [](const json::Value&) { WagonStep::settleCutOff(); }},
    {10066, UnitData::Skill, "SyncSkillList"},
    {10067, UnitData::VIP, "SyncUserDataList"},
    {10068, UnitData::GameContent, "SyncUserAdventureList"},
    {10069, give<TimeRewardManager, &TimeRewardManager::syncUserTimeRewardList>},
    {10072, UnitData::StageMode, "SyncUserZoneData"},
    {10073, give<MessageManager, &MessageManager::syncMessageList>},
    {10075, [](const json::Value& data) { setOwnedCounts(commandList(data), "ItemPackageId", ItemCategory::Package); }},
    {10076, [](const json::Value& data) { setOwnedCounts(commandList(data), "ItemId", ItemCategory::GoldCollect); }},
    {10111, UnitData::Mode, "RenewSyncTreasureLevelList"},
    {10112, UnitData::Tower, "SyncEnterTicketCostList"},
    {10112, UnitData::Mode, "RenewSyncBuyTicketCost"},
    {10114, UnitData::DailyGift, "SyncGiftData"},
    {10115, UnitData::DailyGift, "SyncPartData"},
    {10116, UnitData::EventDailyGift, "SyncGiftData"},
    {10117, UnitData::EventDailyGift, "SyncPartData"},
    {10118, UnitData::Shop, "SyncNormalList"},
    {10119, UnitData::Shop, "SyncSpecialList"},
    {10120, UnitData::Shop, "SyncBoxList"},
    {10121, UnitData::Shop, "SyncBoxDetails"},
    {10122, UnitData::Shop, "SyncContractInfoDataList"},
    {10123, UnitData::Shop, "SyncContractPartDataList"},
    {10124, setOfflineReward},
    {10125, UnitData::Ranking, "SyncRankEventList"},
    {10127, UnitData::PvP, "SyncBattleLeagues"},
    {10128, UnitData::PvP, "SyncExtraCosts"},
    {10132, give<TimeRewardManager, &TimeRewardManager::syncTimeRewardList>},
    {10134, give<FirstChargeRewardController, &FirstChargeRewardController::setFirstChargeRewardCfg>},
    {10135, give<ChainPackController, &ChainPackController::setCfg>},
};

}  // namespace

// The command id is a fixed part of the path, and the other two values come from the session. So
// the request needs no parameters, but the session has to know the player before the request is
// built.
V2ErlUserInitData::V2ErlUserInitData() : V2HttpData(Post, "erl/cmd/{PlayerId}/10011?userKey={UserKey}") {}

// An empty JSON object instead of no body, because the content type is sent only with a body.
std::string V2ErlUserInitData::body(const ValueMap&) { return "{}"; }

// Without this, an answer with code 0 but no list would pass for a success although nothing was
// loaded. Now the sender gets UnknownError, or the server's own code if that isn't 0. Codes above
// 9 end here too, because their list is withheld.
bool V2ErlUserInitData::isComplete(const json::Value&, const json::Value& list) const { return list.IsArray(); }

// The list is applied whatever this returns. A code other than 0 still reaches the sender, since
// the step for the list returns 0.
int V2ErlUserInitData::onParseResponseObject(const json::Value& object) { return checkObject(object); }

int V2ErlUserInitData::onParseResponseList(const json::Value& list)
{
    // The wagon data with the id 10065 shows why the order of rows counts: the table is synced
    // first, and WagonStep settles after it.
    routeCommands(list, rows);
    return 0;
}

}  // namespace GameServer
