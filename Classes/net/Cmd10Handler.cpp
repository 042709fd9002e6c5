/*
 * Routes the server's commands numbered from 10001 to 10206 to the parts of the game that keep the
 * data. recv hands the table of rows to runCommand together with the id and the data. A row holds
 * either a function that takes the data, or a type of data and the name of an operation, some with
 * a method of SyncResController as well. The functions above the table serve commands that need
 * more than that, such as a single record taken out of a list.
 */
#include "data/FindData.h"
#include "engine/core/Log.h"
#include "items/data/ItemCreator.h"
#include "items/data/UserResourceManager.h"
#include "menu/UIMenuNoticeController.h"
#include "net/CommandHandlers.h"
#include "net/QXServerManager.h"
#include "net/SyncResController.h"
#include "partner/DBStructActivity.h"
#include "purchase/packs/FundController.h"
#include "scenes/download/CDNController.h"

using namespace engine;
using DB::UnitData;

namespace GameServer {
namespace {

void changeServer(const json::Value& data)
{
    auto* server = QXServerManager::getInstance();
    // A refused address only leaves a warning in the log; the other fields of the same command are
    // still applied.
    if (!server->acceptGameURL(json::getText(data, "GameServerUrl"))) log::warn("the new address of the game server is refused");

    // These decide whether the game may start; a server may leave them all out.
    if (json::getBool(data, "Maintenance")) server->setServerState(ServerMaintenance);
    // Each current value is passed as the fallback, so a field that is left out changes nothing: a
    // command with only StoreUrl replaces just that address. Maintenance differs, since it can
    // only switch the state on here; false leaves the state as it was.
    server->setIsMaster(json::getBool(data, "Master", server->getIsMaster()));
    server->setStopMessage(json::getText(data, "StopMessage", server->getStopMessage()));
    server->setLimitGameVersion(json::getText(data, "LimitVersion", server->getLimitGameVersion()));
    server->setRecomGameVersion(json::getText(data, "RecommendedVersion", server->getRecomGameVersion()));
    server->setUpdateURL(json::getText(data, "StoreUrl", server->getUpdateURL()));
}

// The items are read from the list named "Reward", while the other functions here take the
// command's default list.
void createItems(const json::Value& data) { ItemCreator::createItemByJsonArr(commandList(data, "Reward")); }

// Only the id and the state of each entry are copied, into the engine's value types that
// handle10077 is given. An empty list is passed on too, as an empty set of marks.
void setNoticeMarks(const json::Value& data)
{
    ValueList marks;
    for (const auto& entry : json::items(commandList(data)))
        marks.push_back(ValueMap{{"Id", json::getInt(entry, "Id")}, {"State", json::getInt(entry, "State")}});
    UIMenuNoticeController::getInstance()->handle10077(marks);
}

void setBasicResources(const json::Value& data)
{
    const auto list = json::items(commandList(data));
    // Only the first entry counts. An empty list has no front, so it must be skipped, and the
    // resources stay as they are.
    if (!list.empty()) SyncResController::getInstance()->responseBasic(list.front());
}

void setLeagueRewards(const json::Value& data)
{
    // Each reward is synced by a call of its own, unlike the parties below, which are passed on as
    // one list.
    for (const auto& reward : json::items(commandList(data))) FindData::syncData(UnitData::PvP, "SyncRewardData", reward);
}

/// There is only one record per player.
void syncLeagueRecord(std::string_view operation, const json::Value& data)
{
    const auto list = json::items(commandList(data));
    // The row in the table chooses the operation, so the same code serves the previous season's
    // rank and the current data. Further entries are ignored, and an empty list makes no call.
    if (!list.empty()) FindData::syncData(UnitData::PvP, operation, list.front());
}

void setLeagueParties(const json::Value& data)
{
    const json::Value& list = commandList(data);
    // An empty list makes no call, so it doesn't touch the parties that are already stored.
    if (!json::items(list).empty()) FindData::syncData(UnitData::PvP, "SyncUserPartyData", list);
}

// The operation names are plain text that the compiler can't check, so a spelling changed only
// here would no longer match the receiving side. The lambdas for 10083 and 10084 add the operation
// that syncLeagueRecord needs besides the data.
constexpr CommandRow rows[] = {
    {10001, changeServer},
    {10009, createItems},
    {10013, [](const json::Value& data) { CDNController::getInstance()->handle10013(data); }},
    {10031, UnitData::Stones, "SyncItemList", &SyncResController::responseStone},
    {10032, UnitData::Stones, "SyncRelicStone", &SyncResController::responseRelic},
    {10033, UnitData::UserService, "SyncUserTicketList", &SyncResController::responseTicket},
    {10034, UnitData::Goods, "SyncGoodsList", &SyncResController::responseGoods},
    {10038, UnitData::Hero, "SyncHeroList", &SyncResController::responseHero},
    {10044, UnitData::Mode, "RenewSyncUserTreasureList"},
    {10054, UnitData::Quest, "SyncUserQuestList"},
    {10055, UnitData::Quest, "SyncUserAchieveReward"},
    {10056, UnitData::Quest, "SyncUserDailyReward"},
    {10074, give<UserResourceManager, &UserResourceManager::handle10074>},
    {10077, setNoticeMarks},
    {10078, UnitData::Craft, "SyncData"},
    {10079, setBasicResources},
    {10080, UnitData::FunctionBuff, "SyncFunctoinBuffList"},
    {10081, setLeagueRewards},
    {10082, setLeagueParties},
    {10083, [](const json::Value& data) { syncLeagueRecord("SyncPrevSeeznRank", data); }},
    {10084, [](const json::Value& data) { syncLeagueRecord("SyncUserData", data); }},
    {10085, UnitData::Tower, "SyncUserTowerList"},
    {10086, UnitData::Mode, "RenewSyncUserDailyDungeonNow"},
    {10113, UnitData::Mode, "SyncDailyDataList"},
    {10126, UnitData::PvP, "SyncBattleInfos"},
    {10129, UnitData::Tower, "SyncTowerResource"},
    {10131, UnitData::Banner, "SyncBannerList"},
    {10133, UnitData::FunctionBuff, "SyncEventBuffList"},
    {10136, give<FundController, &FundController::handle10136>},
    {10200, give<DBStructActivity, &DBStructActivity::handle10200>},
    {10201, give<DBStructActivity, &DBStructActivity::handle10201>},
    {10202, give<DBStructActivity, &DBStructActivity::handle10202>},
    {10203, give<DBStructActivity, &DBStructActivity::handle10203>},
    {10204, give<DBStructActivity, &DBStructActivity::handle10204>},
    {10205, give<DBStructActivity, &DBStructActivity::handle10205>},
    {10206, give<DBStructActivity, &DBStructActivity::handle10206>},
};

}  // namespace

// The data is passed on unchanged, and what happens to an id without a row is left to runCommand.
void Cmd10Handler::recv(int id, const json::Value& data) { runCommand(rows, id, data); }

}  // namespace GameServer
