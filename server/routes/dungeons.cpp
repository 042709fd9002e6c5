#include "server/Content.h"
#include "server/Plays.h"
#include "server/Staff.h"
#include "server/Tickets.h"

#include <algorithm>

/// The dungeons with fights.
namespace server {
namespace {

// Boss and relic dungeons. The entry is paid at the beginning, and returned if the run is lost, left or cut off.

constexpr int kBossPlay = 3;
constexpr int kBossDungeon = 1;
constexpr int kInstantClear = 2;
constexpr std::int64_t kInstantTenths = 50;  // players who have won this fast needn't fight again
constexpr std::int64_t kFiveFold = 5;

const std::vector<Json>& bossLevels() { return contentRows("tb_boss_battle_level_new_last"); }

const Json& bossLevel(std::int64_t id) { return contentRow("tb_boss_battle_level_new_last", "Id", id); }

bool isInGroup(const Json& level, const Json& type, const Json& group)
{
    return level.get("DungeonType") == type && level.get("DungeonGroup") == group;
}

bool isOpen(const Call& call, const Json& level)
{
    const std::int64_t rank = level.numberAt("Rank");
    return rank == 1 || std::ranges::any_of(bossLevels(), [&](const Json& other) {
               return isInGroup(other, level.get("DungeonType"), level.get("DungeonGroup")) && other.numberAt("Rank") >= rank - 1 &&
                      !call.player.get("Bosses").get(other.numberAt("Id")).isNull();
           });
}

void noteClear(Call& call, std::int64_t id, std::int64_t tenths)
{
    Json& record = call.player["Bosses"][id];
    record = {{"BossBattleLevelId", id},
              {"ClearCount", record.numberAt("ClearCount") + 1},
              {"BestTime", std::min(record.get("BestTime").number(tenths), tenths)}};
}

void beginBoss(Call& call, const Play& play)
{
    const Json& level = bossLevel(play.target);
    if (level.isNull()) return call.refuse(NoMatch);
    const bool isFiveFold = play.beginValue == kFiveFold && level.numberAt("DungeonType") != kBossDungeon;
    if (play.beginValue != 1 && !isFiveFold) return call.refuse(NoInput);
    if (!isOpen(call, level)) return call.refuse(NotFinished);
    for (std::int64_t run = 0; run < play.beginValue; ++run) payRow(call, level);
}

void giveBackEntry(Call& call, const Play& play)
{
    const Json& level = bossLevel(play.target);
    if (level.isNull()) return;
    for (std::int64_t run = 0; run < play.beginValue; ++run) grant(call.player, rewardOfRow(level, "CostItemId"));
}

void endBoss(Call& call, const Play& play, const Outcome& outcome)
{
    if (outcome.clear <= 0) return giveBackEntry(call, play);
    const Json& level = bossLevel(play.target);
    if (outcome.clear == kInstantClear) {
        const bool isFast = call.player.get("Bosses").get(play.target).get("BestTime").number(INT32_MAX) <= kInstantTenths;
        if (!isFast || level.numberAt("DungeonType") != kBossDungeon) return call.refuse(NotFinished);
    } else {
        noteClear(call, play.target, reported(call, "PlayTime"));
    }
    drawDrops(call, level.numberAt("DropCode"), play.beginValue);
    countGoal(call, BossDungeons, play.beginValue);
    countKills(call);
}

const PlayType boss(kBossPlay, {.begin = beginBoss, .end = endBoss, .cutOff = giveBackEntry});

const PlayerData bosses(10043, [](Call& call) {
    return listOf(call.player.get("Bosses").members(), [](const auto& record) { return record.second; });
});

/// clear_bosses,TYPE,GROUP,RANK,TENTHS: clears all ranks up to that one, each in that time.
const StaffCommand clearBosses("clear_bosses", {10043}, [](Call& call, const Words& words) {
    for (const Json& level : bossLevels()) {
        if (isInGroup(level, words.number(0), words.number(1)) && level.numberAt("Rank") <= words.number(2))
            noteClear(call, level.numberAt("Id"), words.number(3, 100));
    }
});

// Daily dungeons. All four share their tickets and their highest rank. Only a win costs a ticket.

constexpr int kDailyPlay = 4;

const std::vector<Json>& dailyDungeons() { return contentRows("tb_dungeon_daily_info"); }

const Json& dailyLevel(std::int64_t id) { return contentRow("tb_dungeon_daily_level_new_last", "Id", id); }

const Json& dungeonOf(const Json& level) { return contentRow("tb_dungeon_daily_info", "Id", level.numberAt("DungeonId")); }

const Tickets tickets(kDailyPlay, [] { return dailyDungeons().empty() ? 0 : dailyDungeons().front().numberAt("EnterLimit"); });

/// "OpenDays" has a bit for each day of the week, the lowest for Monday.
bool isOpenAt(const Json& dungeon, std::int64_t time) { return dungeon.numberAt("OpenDays") >> weekdayOf(time) & 1; }

Json dailyRecords(Call& call)
{
    Json record = tickets.record(call);
    record["LastRank"] = call.player.numberAt("DailyRank");
    return Json::list({record});
}

/// The game gets this list after the login and with each new day. Dungeons in it stay open until the next one.
const PlayerData openToday(10113, [](Call& call) {
    call.player["DailiesTold"] = call.now();
    Json open = Json::list();
    for (const Json& dungeon : dailyDungeons()) {
        if (isOpenAt(dungeon, call.now())) open.add({{"Code", dungeon.get("Id")}});
    }
    return open;
});

const PlayerData dailies(10086, dailyRecords);
const Route dailiesNow("GET api/User/DungeonDailies/Now/{player}", signedIn, [](Call& call) { call.list = dailyRecords(call); });

void beginDaily(Call& call, const Play& play)
{
    const Json& level = dailyLevel(play.target);
    if (!isOpenAt(dungeonOf(level), call.player.get("DailiesTold").number(call.now()))) return call.refuse(NoMatch);
    if (level.numberAt("Rank") > call.player.numberAt("DailyRank") + 1) return call.refuse(NotFinished);
    if (tickets.left(call) < 1) call.refuse(NotEnough);
}

/// Draws stones of one hero with the dungeon's element, or of any hero if it has none. The level has the rates of the grades.
void drawHeroStones(Call& call, const Json& level)
{
    const auto luck = std::int64_t(draw(call, 100));
    const std::int64_t rare = level.numberAt("Grade5Percent");
    const int grade = luck < rare ? 5 : luck < rare + level.numberAt("Grade4Percent") ? 4 : 3;
    const std::int64_t element = dungeonOf(level).numberAt("ELType");

    std::vector<std::int64_t> heroes, ofTheGrade;
    for (const Json& hero : contentRows("tb_hero")) {
        if (hero.numberAt("Hero") == 0 || (element != 0 && hero.numberAt("ELType") != element)) continue;
        (hero.numberAt("BasicGrade") == grade ? ofTheGrade : heroes).push_back(hero.numberAt("Id"));
    }
    if (!ofTheGrade.empty()) heroes = ofTheGrade;
    if (!heroes.empty()) give(call, reward(HeroStone, heroes[draw(call, heroes.size())], level.get("HeroStones").real()));
}

void endDaily(Call& call, const Play& play, const Outcome& outcome)
{
    if (outcome.clear <= 0) return;
    if (outcome.clear == kInstantClear) return call.refuse(NotFinished);
    const Json& level = dailyLevel(play.target);
    tickets.spend(call, play.begun);
    call.player["DailyRank"] = std::max(call.player.numberAt("DailyRank"), level.numberAt("Rank"));
    drawHeroStones(call, level);
    drawDrops(call, level.numberAt("DropCode"));
    countGoal(call, DailyDungeons, 1);
    countKills(call);
}

const PlayType daily(kDailyPlay, {.begin = beginDaily, .end = endDaily});

/// set_daily_rank,RANK: the highest cleared rank.
const StaffCommand setDailyRank("set_daily_rank", {10086},
                                [](Call& call, const Words& words) { call.player["DailyRank"] = words.number(0); });

}  // namespace
}  // namespace server
