/*
 * Deals, scores and records stage plays, and reports a player's zones to the game. A play starts
 * in beginStage, which checks the zone, stores it as LastZone and lists the drops of its waves.
 * endStage then credits what the game reports, and passes to advance only if the zone is the
 * player's highest. A beaten boss raises HighestZone and puts the zone into OpenZoneRewards, from
 * which the reward route removes it again. HighestZone alone decides what is won, so the records
 * of lower zones are computed on request.
 */
#include "server/Content.h"
#include "server/Plays.h"
#include "server/Staff.h"

#include <algorithm>

/// The stage. All zones below a player's highest are won, so only the highest has a record, "Frontier".
namespace server {
namespace {

constexpr int kStagePlay = 1;
// A play with this beginValue is the boss fight. Any other value is a run, which deals the waves
// from 1 up to the zone's count.
constexpr int kBossWave = 100;
constexpr int kZoneNotReached = 1001;       // the game then requests its latest zone, and begins there
constexpr std::int64_t kListedZones = 100;  // as far back as a player may move
constexpr std::int64_t kMoveStep = 20;

// Numbers count from 1, so the shift before and after the remainder keeps the last place in range:
// with a length of 1000, 1000 stays 1000 and 1001 becomes 1. Without it, 1000 would become 0.
std::int64_t placeInCycle(std::int64_t number, std::int64_t length) { return (number - 1) % length + 1; }

// The table repeats after 1000 zones, so zone 1001 has as many waves as zone 1.
std::int64_t wavesOf(std::int64_t zone)
{
    return contentRow("tb_zone_new_last", "Zone", placeInCycle(zone, 1000)).get("StageCount").number(5);
}

// Zones up to 5000 have a row each. After that 100 rows repeat: zone 5001 reads row 1, zone 5100
// row 100, and zone 5101 row 1 again.
const Json& rewardOf(std::int64_t zone)
{
    constexpr std::int64_t kLastStaticReward = 5000;
    return zone > kLastStaticReward ? contentRow("tb_zone_reward_repeatable_new_last", "Zone", placeInCycle(zone, 100))
                                    : contentRow("tb_zone_reward_static_new_last", "Zone", zone);
}

bool isReached(const Json& player, std::int64_t zone) { return zone >= 1 && zone <= highestZone(player); }

Json zoneRecord(const Json& player, std::int64_t zone)
{
    // After a boss win, "Frontier" still holds the zone just beaten. Its number then differs from
    // the highest zone, so the old record is ignored and the new zone starts with a fresh one.
    if (player.get("Frontier").numberAt("ZoneNum") == zone && zone == highestZone(player)) return player.get("Frontier");
    // An integer, because it also serves as the value of the counts and of ClearZone: 1 for a
    // beaten zone, 0 for the highest.
    const int beaten = zone < highestZone(player);
    return {
        {"ZoneNum", zone}, {"MaxStage", beaten ? wavesOf(zone) : 1}, {"PlayCount", beaten}, {"TotalCount", beaten}, {"ClearZone", beaten}};
}

Json latestZone(Call& call) { return zoneRecord(call.player, highestZone(call.player)); }

Json zoneList(Call& call)
{
    const std::int64_t highest = highestZone(call.player);
    Json list = Json::list();
    // With a highest zone of 250 the list runs from 151 to 250, and with 30 from 1 to 30.
    for (auto zone = std::max<std::int64_t>(1, highest - kListedZones + 1); zone <= highest; ++zone)
        list.add(zoneRecord(call.player, zone));
    return list;
}

const PlayerData zones(10041, zoneList);
const PlayerData latest(10072, latestZone);
const PlayerData openRewards(10040, [](Call& call) {
    // A zone is in OpenZoneRewards only from its boss's defeat until the claim, so each one is
    // reported as cleared with its reward not yet taken.
    return listOf(call.player.get("OpenZoneRewards").items(),
                  [](const Json& zone) { return Json{{"ZoneNum", zone}, {"ClearZone", 1}, {"Reward", 0}}; });
});

const Route list("GET api/User/Zones/{player}", signedIn, [](Call& call) { call.list = zoneList(call); });
const Route newest("POST api/User/Zones/Latest/{player}", signedIn, [](Call& call) { call.object = latestZone(call); });

const Route last("GET api/play/zones/last/{player}",
                 [](Call& call) { call.object = {{"ZoneNum", call.player.get("LastZone").number(highestZone(call.player))}}; });

// Only checks the move and stores nothing; LastZone changes when a play begins. From a highest
// zone of 150, the player may go to 150, 130, 110, 90 or 70.
const Route move("GET api/User/zones/Num/{player}/{zone}", signedIn, [](Call& call) {
    if (!isReached(call.player, call.number("zone"))) return call.refuse(NotFinished);
    const std::int64_t back = highestZone(call.player) - call.number("zone");
    if (back >= kListedZones || back % kMoveStep != 0) call.refuse(NoMatch);
});

const Route automatic("POST api/User/Zones/Auto/{player}/{on}", signedIn,
                      [](Call& call) { call.player["AutoZone"] = int(call.number("on") != 0); });

const Route claim("POST api/User/Zones/Reward/{player}/{zone}/{withAd}", signedIn, [](Call& call) {
    const std::int64_t zone = call.number("zone");
    // Removing the zone is also the test for an open reward, so a second claim finds nothing to
    // erase. A zone below the highest is then refused as used, and any other as unfinished.
    if (std::erase(call.player["OpenZoneRewards"].items(), Json(zone)) == 0)
        return call.refuse(zone < highestZone(call.player) ? AlreadyUsed : NotFinished);

    call.list = Json::list();
    if (const Json& row = rewardOf(zone); !row.isNull()) {
        // The amount doubles only if the row offers an ad reward; otherwise a claim with an ad
        // pays the single amount.
        const double times = call.number("withAd") != 0 && row.numberAt("AdReward") > 0 ? 2 : 1;
        give(call, reward(int(row.numberAt("ItemCategory")), row.numberAt("RewardItemId"), row.get("Quantity").real() * times));
    }
});

// A play is a run through the zone's waves, or a fight against its boss.

/// The drops of one wave. A boss always has a key.
Json dealWave(Call& call, std::int64_t zone, std::int64_t wave)
{
    constexpr std::size_t kWavesPerKey = 10;
    const bool isBoss = wave == kBossWave;
    // The boss is tested first, so its certain key uses up no random draw.
    const bool hasKey = isBoss || draw(call, kWavesPerKey) == 0;
    // The zone adds one coin for every five, rounded down. Zone 23 gives 5 to 7 coins for a wave,
    // and 25 to 35 for its boss.
    const std::int64_t kcoin = 1 + std::int64_t(draw(call, 3)) + zone / 5;
    return {{"Stage", wave}, {"KeyCount", int(hasKey)}, {"KCoin", isBoss ? 5 * kcoin : kcoin}};
}

void beginStage(Call& call, const Play& play)
{
    const bool isBoss = play.beginValue == kBossWave;
    // Beating a boss raises the highest zone, which closes that boss, while runs stay open in
    // every zone reached.
    const bool isOpen = isBoss ? play.target == highestZone(call.player) : isReached(call.player, play.target);  // no boss twice
    if (!isOpen) return call.refuse(kZoneNotReached);
    call.player["LastZone"] = play.target;

    if (isBoss) {
        call.list.add(dealWave(call, play.target, kBossWave));
        return;
    }
    for (std::int64_t wave = 1; wave <= wavesOf(play.target); ++wave) call.list.add(dealWave(call, play.target, wave));
}

// Called for every ended play, won or lost. Keys and coins are both granted and counted towards
// goals, and a negative amount of wood counts as none.
void creditEarnings(Call& call)
{
    grant(call.player, reward(Wood, 0, std::max(0.0, call.body.get("Wood").real())));
    grant(call.player, reward(DungeonKey, 0, double(reported(call, "Key"))));
    grant(call.player, reward(KCoin, 0, double(reported(call, "KCoin"))));
    countKills(call);
    countGoal(call, KeysGained, reported(call, "Key"));
    countGoal(call, KCoinGained, reported(call, "KCoin"));
}

// Works on the highest zone, whatever was played, so endStage must compare the zones before the
// call. MaxStage never falls: after a best of 3 waves, a run of 2 leaves 3 and only raises the
// play counts.
void advance(Call& call, std::int64_t waves, bool beatBoss)
{
    const std::int64_t zone = highestZone(call.player);
    Json record = zoneRecord(call.player, zone);
    record["MaxStage"] = std::max(record.numberAt("MaxStage"), waves);
    record["PlayCount"] = record["TotalCount"] = record.numberAt("PlayCount") + 1;
    call.player["Frontier"] = record;
    if (!beatBoss) return;

    call.player["HighestZone"] = call.player["LastZone"] = zone + 1;
    call.player["OpenZoneRewards"].add(zone);
}

void endStage(Call& call, const Play& play, const Outcome& outcome)
{
    const bool isBoss = play.beginValue == kBossWave;
    const bool beatBoss = isBoss && outcome.clear > 0;
    // Limited to the zone's count because the drop chance below depends on it: 3 of 5 waves give a
    // chance of 3 in 5, a full run always drops, and no waves never do.
    const std::int64_t waves = std::clamp<std::int64_t>(outcome.value, 0, wavesOf(play.target));

    creditEarnings(call);
    if (outcome.clear > 0 && reported(call, "BossMob") > 0) countGoal(call, StagesCleared, 1);

    // If a run ends early, the chance is smaller in proportion.
    const bool drops = isBoss ? beatBoss : std::int64_t(draw(call, std::size_t(wavesOf(play.target)))) < waves;
    if (drops) drawDrops(call, contentRow("tb_zone_drop_code", "ZoneNum", play.target).get("DropCode").number(-1));
    // Replays of lower zones bring earnings and drops, but no progress.
    if (play.target == highestZone(call.player)) advance(call, waves, beatBoss);
}

const PlayType stage(kStagePlay, {.begin = beginStage, .end = endStage});

/// set_zone_num,ZONE[,WAVES]: sets the highest zone, and how many of its waves are won. The zones on the way give no rewards.
const StaffCommand setZone("set_zone_num", {10041, 10072}, [](Call& call, const Words& words) {
    const std::int64_t zone = words.number(0);
    if (zone < 1 || zone > INT32_MAX) return call.refuse(NoInput);
    call.player["HighestZone"] = call.player["LastZone"] = zone;
    // Without this, setting the zone that the player is already in would keep the old record, and
    // advance could not lower its waves.
    call.player.erase("Frontier");
    if (words.size() > 1) advance(call, words.number(1), false);
});

}  // namespace
}  // namespace server
