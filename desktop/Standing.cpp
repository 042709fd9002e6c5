/*
 * Describes the player's progress twice under the same names, once from the game's own data and
 * once from the server's record, and compares the two. Before comparing, earnings that the game
 * hasn't reported yet are added to the server's side. Amounts may differ by rounding, and mission
 * goals have a check of their own.
 */
#include "desktop/Standing.h"

#include "app/PlayerPrefs.h"
#include "battle/stage/StageController.h"
#include "data/DataHelper.h"
#include "events/missions/MissionController.h"
#include "hero/model/HeroDB.h"
#include "items/data/EquipmentDB.h"
#include "items/data/UserResourceManager.h"
#include "net/V2HttpSession.h"
#include "server/Player.h"
#include "wagon/WoodController.h"

using namespace engine;

namespace desktop {
namespace {

// `unreported` is null for resources that are reported at once.
struct Resource {
    const char* name;
    int category;
    const char* unreported;  // the preference that keeps earnings until the end of a play
};

// The names become keys of the Standing. isAlike() has special tolerances for "gold" and "wood",
// so renaming one of these also changes how it is compared.
constexpr Resource kPurse[] = {
    {"gold", server::Gold},
    {"ruby", server::Ruby},
    {"keys", server::DungeonKey, "local.save.dungeonkey"},
    {"stones", server::LevelStone},
    {"kcoin", server::KCoin, "local.save.kcoin"},
    {"wood", server::Wood, "local.save.wood"},
};

constexpr int kCountedItems[] = {server::Stone, server::RelicStone, server::Goods, server::Ticket};

// The game's missions learn of these only with the next totals from the server: kills in the tower and daily dungeons, new days, states.
constexpr GoalType kLaggingGoals[] = {GoalType::NormalKills, GoalType::EliteKills,    GoalType::BossKills,
                                      GoalType::LoginDays,   GoalType::StagesCleared, GoalType::HighestHeroLevel};

std::int64_t playerId() { return GameServer::V2HttpSession::getInstance()->getPID(); }

FloatsInteger count(std::int64_t number) { return FloatsInteger(number); }

// Both sides add up their heroes here, so that the sums mean the same. Without heroes, these names
// are missing from the Standing.
void addHero(Standing& standing, std::int64_t level, std::int64_t grade, std::int64_t stones)
{
    standing["heroes"] += count(1);
    standing["levels"] += count(level);
    standing["grades"] += count(grade);
    standing["heroStones"] += count(stones);
}

/// The last of seven digits may be rounded differently. Wood has fractions, and is rounded again with every second's load.
bool isAlike(std::string_view name, FloatsInteger a, FloatsInteger b, FloatsInteger* peak)
{
    // Subtracts the smaller from the larger, so the difference can't become negative.
    const FloatsInteger larger = std::max(a, b), difference = larger - std::min(a, b);
    if (name == "wood" && difference < count(2)) return true;
    // With a peak, the tolerance depends on the largest amount seen so far, which this comparison
    // also updates. After a peak of 2,000,000 gold, a difference of 100 is accepted, even when
    // only 500 are left.
    if (peak && (name == "gold" || name == "wood"))
        return difference * count(name == "gold" ? 20'000 : 1'000) <= (*peak = std::max(*peak, larger));
    const int roundings = name == "wood" ? 100 + WoodController::getUnreported().times : 5;
    // `roundings` are millionths of the larger amount. With 5, a difference of 1 passes only from
    // 200,000 on, so small amounts must be equal: ruby 300 and 250 fail, as 50,000,000 exceeds
    // 1,500.
    return difference * count(1'000'000) <= larger * count(roundings);
}

/// If only one side counts something, the server refuses a finished mission, or the game offers it too late.
std::string goalDifferences(const server::Json& player)
{
    std::string differences;
    for (const auto& [goal, believed] : MissionController::getInstance()->getServerTotals()) {
        if (goal == GoalType::GuideHeroPlaced) continue;  // the game also counts parties that are never saved
        // Counts that the game hasn't sent are added to the server's total, as they can't be in it
        // yet.
        const std::int64_t held = server::goalTotal(player, int(goal)) + MissionController::getUnsentCount(goal);
        const bool mayLag = std::ranges::count(kLaggingGoals, goal) > 0;
        // For a lagging goal, only a game that is ahead is reported: 8 against 10 on the server
        // passes, 10 against 8 doesn't. Other goals must be equal.
        if (mayLag ? believed > held : believed != held)
            differences += format("goal_%d %d, on the server %lld; ", int(goal), believed, held);
    }
    return differences;
}

}  // namespace

Standing clientStanding()
{
    const auto* resources = UserResourceManager::getInstance();
    // Without a highest stage, the zone is 1.
    const auto* zone = StageController::getInstance()->getHighStageData();
    Standing standing = {{"id", count(playerId())}, {"zone", count(zone ? zone->ZoneNum : 1)}};
    for (const Resource& resource : kPurse) standing[resource.name] = resources->getUserResCnt(0, resource.category, FloatsInteger());
    for (const int category : kCountedItems) {
        for (const auto* item : resources->getUserResList(category)) standing["items"] += count(item->Quantity);
    }
    auto& heroes = DB::table<DB::HeroDB>();
    for (const auto* row : heroes.getBasicList()) {
        const auto* hero = heroes.find(row->Id);
        // The basic list also has heroes that the player doesn't own; they are not counted.
        if (hero && hero->isOwned()) addHero(standing, hero->Lv, hero->Grade, resources->getHeroStoneQuantity(row->Id));
    }
    standing["equipment"] = count(DB::table<DB::EquipmentDB>().count());
    return standing;
}

Standing serverStanding(const server::Server& server)
{
    const server::Json& player = server.look(playerId());
    // An unknown player gets the id 0, so that disagreement() shows a difference in the id.
    Standing standing = {{"id", count(player.isNull() ? 0 : playerId())}, {"zone", count(server::highestZone(player))}};
    // Each resource of the purse is the entry "0" of its category. Other categories can have many
    // entries, which are added up below.
    for (const Resource& resource : kPurse)
        standing[resource.name] = FloatsInteger(server::ownedItems(player, resource.category).get("0").string());
    for (const int category : kCountedItems) {
        for (const auto& [id, owned] : server::ownedItems(player, category).members()) standing["items"] += FloatsInteger(owned.string());
    }
    for (const auto& [id, hero] : player.get("Heroes").members()) {
        const double stones = server::owned(player, server::HeroStone, hero.get("HeroId").number());
        addHero(standing, hero.get("Lv").number(), hero.get("Grade").number(), std::int64_t(stones));
    }
    standing["equipment"] = count(std::ssize(player.get("Equipment").members()));
    return standing;
}

std::string disagreement(const server::Server& server, Standing* peaks)
{
    Standing client = clientStanding(), held = serverStanding(server);
    for (const Resource& resource : kPurse) {
        // The game's amount already includes these earnings: 500 wood on the server and 40 kept in
        // the preference are compared as 540. A missing preference counts as 0.
        if (resource.unreported) held[resource.name] += FloatsInteger(PlayerPrefs::getInstance()->getForKey(resource.unreported, "0"));
    }
    // Adds names that only the game has, with a default value. The loop below goes through `held`
    // alone and would miss them; for the opposite case, client[name] adds the default.
    for (const auto& [name, number] : client) held.try_emplace(name);
    std::string differences;
    for (const auto& [name, number] : held) {
        if (!isAlike(name, client[name], number, peaks ? &(*peaks)[name] : nullptr))
            differences += format("%s %s, on the server %s; ", name, client[name].toStrJSON(), number.toStrJSON());
    }
    // The goals need the player's record, so they are left out if the server doesn't know the
    // player.
    return server.hasPlayer(playerId()) ? differences + goalDifferences(server.look(playerId())) : differences;
}

}  // namespace desktop
