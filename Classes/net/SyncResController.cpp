/*
 * Reads the player's currencies, item counts and dungeon states from the server again and puts
 * them where the game keeps them. A sync sends one request per resource, or one combined command
 * for all of them, and its callback carries no data: the response methods apply what arrives. A
 * chain of syncs runs strictly one after the other. Currency amounts aren't copied as they come:
 * what the device has earned but not reported is added, and rewards that the player hasn't seen
 * yet are subtracted.
 */
#include "net/SyncResController.h"

#include "app/PlayerPrefs.h"
#include "battle/stage/PlayCounters.h"
#include "data/DataHelper.h"
#include "data/FindData.h"
#include "hero/model/HeroDB.h"
#include "items/data/KorvoItemController.h"
#include "items/data/OwedRewards.h"
#include "items/data/UserResourceManager.h"
#include "net/Answers.h"
#include "net/V2ErlHttp.h"
#include "net/V2HttpSession.h"
#include "net/V2SM.h"

#include <algorithm>

using namespace engine;
using GameServer::V2Type;

namespace {

struct SyncRequest {
    ResType res;
    V2Type type;
};

// ResType::All has no row, because syncResource handles it before it searches here.
constexpr SyncRequest kRequests[] = {
    {ResType::Basic, V2Type::SyncBasicRes},
    {ResType::Goods, V2Type::SyncGoodsRes},
    {ResType::HeroStones, V2Type::SyncStoneRes},
    {ResType::RelicStones, V2Type::SyncRelicRes},
    {ResType::Tickets, V2Type::SyncTicketRes},
    {ResType::BattleLeague, V2Type::SyncBattleLeague},
    {ResType::TreasureDungeon, V2Type::SyncTreasureDungeon},
    {ResType::DailyDungeon, V2Type::SyncDailyDungeon},
    {ResType::Tower, V2Type::SyncTower},
};

using Chain = std::vector<ResType>;

/// What each kind of request changes.
const std::map<V2Type, Chain> kChains = [] {
    // Each row names the resources first and then the requests that change them. The loop below
    // turns this around, so that a request type leads to its chain. A type listed in two rows
    // would keep only the later chain.
    const std::pair<Chain, std::vector<V2Type>> rows[] = {
        {{ResType::RelicStones}, {V2Type::ArtifactBuildUp, V2Type::ArtifactSelect}},
        {{ResType::Basic},
         {V2Type::ArtifactUpgrade, V2Type::ArtifactSlotBuy, V2Type::ArtifactChange, V2Type::ItemPassiveBuildUp, V2Type::UserBuyBox,
          V2Type::UserBuyHeroBox, V2Type::ContractBuy, V2Type::PickUpBuy}},
        {{ResType::Basic, ResType::HeroStones}, {V2Type::EquipmentUpgrade}},
        {{ResType::Basic, ResType::HeroStones, ResType::Tickets}, {V2Type::CraftSelect, V2Type::CraftSelectMultiple}},
        {{ResType::Basic, ResType::Goods}, {V2Type::UserBuy, V2Type::DoUserBuyVIP}},
        {{ResType::Tickets}, {V2Type::UserBuyMileage, V2Type::UserBuyHighGradeBox}},
    };
    std::map<V2Type, Chain> chains;
    for (const auto& [chain, types] : rows) {
        for (const V2Type type : types) chains[type] = chain;
    }
    return chains;
}();

/// Leaves out the rewards that haven't been shown yet: they are added when the player sees them.
template <class Amount>
void setPurse(int category, Amount told)
{
    // If the server tells 500 and rewards of 120 are still to be shown, 380 is set. Adding the 120
    // when they are shown then leads back to 500.
    const FloatsInteger owed = OwedRewards::sumOf(category, UserResourceManager::getUserResItemId(category));
    if constexpr (std::is_same_v<Amount, int>)
        told -= owed.toInt();
    else
        told = told - owed;
    UserResourceManager::getInstance()->setBasicRes(category, told, 0, true);
}

/// Earned on the device but not yet reported: shown on top of the server's count.
FloatsInteger unsent(std::string_view key) { return FloatsInteger(PlayerPrefs::getInstance()->getForKey(key, "0")); }

}  // namespace

SyncResController* SyncResController::getInstance()
{
    static SyncResController instance;
    return &instance;
}

void SyncResController::syncResource(ResType type, Done done)
{
    if (type == ResType::All) return syncAll(std::move(done));
    const auto request = std::ranges::find(kRequests, type, &SyncRequest::res);
    // A value without a row, such as 5, which the enum skips, sends nothing. The callback still
    // runs, so a chain goes on.
    if (request == std::end(kRequests)) return done();
    const ValueMap parameters = type == ResType::BattleLeague ? ValueMap{{"PvPType", 1}} : ValueMap();
    // The result code is dropped here, so the callback can't tell a failed sync from a successful
    // one.
    V2SM::getInstance()->send(request->type, parameters, [done = std::move(done)](int) { done(); });
}

void SyncResController::syncResourceByV2Type(V2Type answered, Done done)
{
    const auto chain = kChains.find(answered);
    // The span points into kChains, which is constant, so it stays valid while the requests of the
    // chain are under way. A request type without a row gives an empty span, and the callback runs
    // at once.
    syncInTurn(chain == kChains.end() ? std::span<const ResType>() : chain->second, std::move(done));
}

void SyncResController::syncInTurn(std::span<const ResType> types, Done done)
{
    if (types.empty()) return done();
    // The next resource is requested from the callback of the one before. For CraftSelect that
    // means Basic, HeroStones, Tickets, and then an empty rest, which ends the chain and runs the
    // caller's callback.
    syncResource(types.front(), [this, rest = types.subspan(1), done = std::move(done)] { syncInTurn(rest, done); });
}

void SyncResController::syncAll(Done done)
{
    // Both parts join into one JSON text, so the first has to end with its comma. The list is
    // independent of kRequests: a resource added there isn't read here until its command is added
    // too.
    constexpr const char* kCommands =
        R"({"Cmds":[{"Cmd":10079},{"Cmd":10034,"Arg":{"Sync":1}},{"Cmd":10031,"Arg":{"Sync":1}},{"Cmd":10032,"Arg":{"Sync":1}},)"
        R"({"Cmd":10033,"Arg":{"Sync":1}},{"Cmd":10038,"Arg":{"Sync":1}},{"Cmd":10084},{"Cmd":10044},{"Cmd":10086},{"Cmd":10085}]})";
    const auto request = V2SM::getInstance()->sendCommand(10012, kCommands, [done = std::move(done)](int) { done(); });
    // The stage's next run waits for this, so it must end even while the player keeps making changes that put the answer out of date.
    if (request) request->askOnlyOnce();
}

// The check comes before the first change, so an object that is refused leaves all amounts as they
// were.
bool SyncResController::responseBasic(const json::Value& object)
{
    using GameServer::amount;
    // Without these two, it isn't a purse. Read as one, it would show the player that everything is gone.
    if (GameServer::amountText(object, "Gold").empty() || GameServer::amountText(object, "Wood").empty()) return false;

    // Added in 64 bits, because 2147483647 keys from the server and 5 from the device don't fit
    // into an int. The clamp below brings the sum back to 2147483647.
    const std::int64_t keys =
        std::int64_t(json::getInt(object, "KeyCount")) + PlayerPrefs::getInstance()->getForKey(PlayCounters::kKeys, 0);
    setPurse(ItemCategory::Gold, amount(object, "Gold"));
    // With 1000 from the server, 50 not yet reported and 200 not yet shown, the player sees 850.
    setPurse(ItemCategory::Wood, amount(object, "Wood") + unsent(PlayCounters::kWood));
    setPurse(ItemCategory::KCoin, amount(object, "KCoin") + unsent(PlayCounters::kKCoin));
    setPurse(ItemCategory::Ruby, json::getInt(object, "Ruby"));
    setPurse(ItemCategory::DungeonKey, int(std::clamp<std::int64_t>(keys, 0, INT32_MAX)));
    setPurse(ItemCategory::LevelStone, json::getInt(object, "StoneCount"));
    setPurse(ItemCategory::AdCount, json::getInt(object, "AdsCount"));
    // Set directly and not through setPurse, so rewards not yet shown aren't subtracted from this
    // count.
    KorvoItemController::getInstance()->setUserArtifactCount(json::getInt(object, "ArtifactCount"));
    GameServer::V2HttpSession::getInstance()->setGroupId(json::getInt(object, "GroupId"));
    GameServer::V2HttpSession::getInstance()->setMoney(json::getInt(object, "Money"));
    return true;
}

void SyncResController::responseGoods(const json::Value& list) { GameServer::setOwnedCounts(list, "ItemGoodsId", ItemCategory::Goods); }
void SyncResController::responseStone(const json::Value& list) { GameServer::setOwnedCounts(list, "ItemStoneId", ItemCategory::Stone); }
void SyncResController::responseRelic(const json::Value& list)
{
    GameServer::setOwnedCounts(list, "ItemStoneRelicId", ItemCategory::RelicStone);
}
void SyncResController::responseTicket(const json::Value& list) { GameServer::setOwnedCounts(list, "ItemTicketId", ItemCategory::Ticket); }

void SyncResController::responseHero(const json::Value& list)
{
    for (const auto& hero : json::items(list)) DB::table<DB::HeroDB>().syncQuantity(hero);
}

// Treasure and daily dungeons share the Mode table. Only the name of the sync step tells them
// apart.
void SyncResController::responseTreasureDungeon(const json::Value& value)
{
    FindData::syncData(DB::UnitData::Mode, "SyncUserTreasureTicketList", value);
}
void SyncResController::responseDailyDungeon(const json::Value& value)
{
    FindData::syncData(DB::UnitData::Mode, "RenewSyncUserDailyDungeonNow", value);
}
void SyncResController::responseTower(const json::Value& value) { FindData::syncData(DB::UnitData::Tower, "SyncUserTowerList", value); }
void SyncResController::responseBattleLeague(const json::Value& value) { FindData::syncData(DB::UnitData::PvP, "SyncUserData", value); }
