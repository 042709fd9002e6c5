#include "server/Content.h"
#include "server/Passes.h"
#include "server/Plays.h"
#include "server/Staff.h"
#include "server/Tickets.h"

#include <algorithm>

/// The tower. There are new tickets every day, and a ranking season lasts a week. Cleared floors and collected rewards never expire.
namespace server {
namespace {

constexpr int kTowerPlay = 6;
constexpr std::size_t kPageSize = 10;
constexpr std::int64_t kWeeksBefore = 2817;  // the first season began in January 2024

const Json& towerRow()
{
    static const Json none;
    const auto& towers = contentRows("tb_dungeon_tower_info");
    return towers.empty() ? none : towers.front();
}

bool isTheTower(Call& call, std::int64_t id)
{
    if (towerRow().get("Id").number(-1) != id) call.refuse(NoMatch);
    return call.code == 0;
}

std::int64_t seasonOf(const Call& call) { return std::max<std::int64_t>(1, weekOf(call.now()) - kWeeksBefore); }

Json records(Call& call);

const Tickets tickets(
    kTowerPlay, [] { return towerRow().numberAt("EnterLimit"); },
    [](Call& call) { return towerRow().isNull() ? Json() : records(call).items().front(); });

// --- The ranking

struct Climber {
    std::int64_t id;
    std::string nickname;
    std::int64_t floor;
};

void setFloor(Call& call, std::int64_t floor)
{
    call.player["Tower"]["Floor"] = floor;
    call.player["Tower"]["Tries"] = 0;

    Json& entry = call.server.common()["TowerClimbers"][call.playerId];
    if (entry.numberAt("Season") != seasonOf(call)) entry["Before"] = entry.get("Floor");
    entry["Season"] = seasonOf(call);
    entry["Floor"] = floor;
}

/// Players and sample climbers, who do slightly better or worse in each season.
std::vector<Climber> ranking(Call& call, std::int64_t season)
{
    std::vector<Climber> climbers;
    for (const Json& row : contentRows("tb_dungeon_tower_climber")) {
        const std::int64_t id = row.numberAt("Id");
        climbers.push_back({id, row.get("Nickname").string(), row.numberAt("Floor") + id * season % 5});
    }
    for (const auto& [key, entry] : call.server.lookAtCommon().get("TowerClimbers").members()) {
        const std::int64_t id = std::stoll(key);
        const std::int64_t reachedIn = std::min(entry.numberAt("Season"), seasonOf(call));  // a later one was saved under a wrong date
        const std::int64_t floor = entry.get(reachedIn > season ? "Before" : "Floor").number();
        if (floor > 0 && call.server.hasPlayer(id)) climbers.push_back({id, call.server.look(id).get("Nickname").string(), floor});
    }
    std::ranges::stable_sort(climbers, std::greater(), &Climber::floor);
    return climbers;
}

void tellPage(Call& call, std::int64_t season)
{
    const std::int64_t page = call.number("pageNo");
    if (page < 1 || page > INT32_MAX) return call.refuse(NoInput);
    if (!isTheTower(call, call.number("tower"))) return;

    const auto climbers = ranking(call, season);
    call.list = Json::list();
    for (auto i = std::size_t(page - 1) * kPageSize; i < std::min(std::size_t(page) * kPageSize, climbers.size()); ++i) {
        call.list.add({{"Id", i + 1},
                       {"Ranks", i + 1},
                       {"UserId", climbers[i].id},
                       {"Nickname", climbers[i].nickname},
                       {"TowerRanks", climbers[i].floor},
                       {"DungeonTowerId", towerRow().get("Id")},
                       {"RewardId", 0}});
    }
}

const Route ranks("GET api/Resource/DungeonTowerRanks/{tower}", [](Call& call) { tellPage(call, seasonOf(call)); });
const Route lastRanks("GET api/Resource/DungeonTowerRanks/Last/{tower}", [](Call& call) { tellPage(call, seasonOf(call) - 1); });

// --- The player's record

Json records(Call& call)
{
    if (towerRow().isNull()) return Json::list();
    const auto climbers = ranking(call, seasonOf(call));
    const auto own = std::ranges::find(climbers, call.playerId, &Climber::id);

    Json record = tickets.record(call);
    record["DungeonTowerId"] = towerRow().get("Id");
    record["UserId"] = call.playerId;
    record["UserRank"] = own == climbers.end() ? 0 : own - climbers.begin() + 1;
    record["LastRank"] = call.player.get("Tower").numberAt("Floor");
    record["LastRankEnterCount"] = call.player.get("Tower").numberAt("Tries");
    return Json::list({record});
}

const PlayerData towers(10129, [](Call& call) {
    return listOf(contentRows("tb_dungeon_tower_info"), [&](Json tower) {
        tower["RepeatCount"] = seasonOf(call);
        tower["UserCount"] = 0;
        return tower;
    });
});

const PlayerData climbs(10063, records);
const PlayerData climbsAgain(10085, records);  // requested between two runs of the stage
const Route check("POST api/User/Dungeontowers/Check/{player}", signedIn, [](Call& call) { call.list = records(call); });
const Route ownRank("GET api/User/DungeonTowers/{player}", [](Call& call) { call.list = records(call); });

// --- Fights. A try counts as lost from the beginning, so closing the game doesn't save a ticket.

void enterFloor(Call& call, const Play& play)
{
    Json& climb = call.player["Tower"];
    if (contentRow("tb_dungeon_tower_level", "Id", play.target).numberAt("Rank") != climb.numberAt("Floor") + 1)
        return call.refuse(NoMatch);
    if (tickets.left(call) < 1) return call.refuse(NotEnough);
    tickets.spend(call, play.begun);
    climb["Tries"] = climb.numberAt("Tries") + 1;
}

void leaveFloor(Call& call, const Play& play, const Outcome& outcome)
{
    if (outcome.clear == 0) return;
    if (outcome.clear != 1) return call.refuse(NoInput);

    const Json& floor = contentRow("tb_dungeon_tower_level", "Id", play.target);
    setFloor(call, floor.numberAt("Rank"));
    drawDrops(call, floor.numberAt("DropCode"));
    countKills(call);
    countGoal(call, TowerFloors, 1);
    countGoal(call, BestTowerFloors, 1);
}

const PlayType towerPlay(kTowerPlay, {.begin = enterFloor, .end = leaveFloor});

// --- Rewards

const Json& rewardRow(std::int64_t floor) { return contentRow("tb_dungeon_tower_reward", "Rank", floor); }

void collect(Call& call, bool ofPass)
{
    const std::int64_t floor = call.number("floor");
    const Json& row = rewardRow(floor);
    if (!isTheTower(call, call.number("tower"))) return;
    if (row.isNull()) return call.refuse(NoMatch);
    if (floor > call.player.get("Tower").numberAt("Floor")) return call.refuse(NotFinished);
    if (ofPass && !(hasPass(call.player, TowerPass) && isDone(call.player, "TowerReward", floor))) return call.refuse(NotFinished);
    if (!finishOnce(call, ofPass ? "TowerPassReward" : "TowerReward", floor)) return;

    give(call, reward(int(row.get(ofPass ? "VIPItemCategory" : "ItemCategory").number()),
                      row.get(ofPass ? "VIPRewardItemId" : "ItemId").number(), row.get(ofPass ? "VIPRewardQuantity" : "Quantity").real()));
}

const Route floorReward("POST api/User/Dungeontowers/reward/request/{player}/{tower}/{floor}", signedIn,
                        [](Call& call) { collect(call, false); });
const Route passReward("POST api/User/Dungeontowers/reward/vip/{player}/{tower}/{floor}", signedIn,
                       [](Call& call) { collect(call, true); });

const PlayerData taken(10064, [](Call& call) {
    Json list = Json::list();
    for (std::int64_t floor = 1; floor <= call.player.get("Tower").numberAt("Floor"); ++floor) {
        list.add({{"Ranks", floor},
                  {"IsReceive", int(isDone(call.player, "TowerReward", floor))},
                  {"RewardVipId", isDone(call.player, "TowerPassReward", floor) ? rewardRow(floor).numberAt("VIPRewardId") : 0}});
    }
    return list;
});

/// set_tower,highest cleared FLOOR,highest FLOOR with a collected reward,TICKETS,failed TRIES
const StaffCommand setTower("set_tower", {10063, 10064}, [](Call& call, const Words& words) {
    const std::int64_t floor = words.number(0);
    if (floor != 0 && contentRow("tb_dungeon_tower_level", "Rank", floor).isNull()) return call.refuse(NoMatch);
    setFloor(call, floor);
    for (std::int64_t each = 1; each <= std::min(floor, words.number(1)); ++each) {
        if (!isDone(call.player, "TowerReward", each)) finishOnce(call, "TowerReward", each);
    }
    tickets.set(call, words.number(2, tickets.left(call)));
    call.player["Tower"]["Tries"] = words.number(3);
});

}  // namespace
}  // namespace server
