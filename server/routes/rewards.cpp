#include "server/Away.h"
#include "server/Buffs.h"
#include "server/Content.h"

#include <algorithm>
#include <cmath>

/// Rewards for time, ads and conveniences.
namespace server {
namespace {

// Time away, in minutes. Each minute away is worth half a minute of wood.
constexpr int kKeyMinutes = 30, kKCoinMinutes = 10, kAdMinutes = 55, kLongestMinutes = 12 * 60;
constexpr int kKeys = 1, kKCoins = 10, kWoodSeconds = 30;

const PlayerData offlineSettings(10124, [](Call&) {
    return Json::list({Json{{"MobRate", kWoodSeconds},
                            {"WoodRate", 1},
                            {"KeyDuration", kKeyMinutes},
                            {"KeyCount", kKeys},
                            {"KCoinDuration", kKCoinMinutes},
                            {"KCoinCount", kKCoins},
                            {"MaxTime", kLongestMinutes}}});
});

/// Depends on the first monster in the waves of the highest zone.
double woodPerSecond(const Call& call)
{
    const std::int64_t zone = highestZone(call.player);
    const Json& waves = contentRow("tb_zone_new_last", "Zone", (zone - 1) % 1000 + 1);
    const Json& monster = contentRow("tb_mob_setting_new_last", "MobSettingId", waves.numberAt("MobSettingId"));
    const Json& stat = contentRow("tb_mob_setting_stat_new_last", "MobStatSettingId", monster.numberAt("MobStatSettingId"));
    return stat.get("WoodDrop").real() * std::pow(stat.get("WoodFactor").real(), double(zone)) * incomeFactor(call, "WoodCollect");
}

/// A fifth more for double speed, and another fifth for the third level of the wisp's buff.
double woodBuffFactor(const Call& call)
{
    constexpr int kGameSpeed = 1, kAutoTap = 2, kTapsOfSecondLevel = 5;
    return 1 + 0.2 * ((activeBuff(call, kGameSpeed) >= 2) + (activeBuff(call, kAutoTap) > kTapsOfSecondLevel));
}

/// The game says how much wood it expects, and gets at most what the time away can give. Time since the player's return doesn't count.
const Route offline("POST api/User/OffRewards/Do/{player}", signedIn, [](Call& call) {
    Json& logoff = call.player["Logoff"];
    const std::int64_t seconds = call.player.get("UnpaidAway").number();
    if (call.text("logOff") != timeText(logoff.number()) || seconds < kShortestAbsence) return call.refuse(NotFinished);
    const std::int64_t minutes = std::min<std::int64_t>(seconds / 60, kLongestMinutes);
    logoff = call.now();  // this time has been rewarded
    call.player.erase("UnpaidAway");

    const double most = woodPerSecond(call) * double(minutes * kWoodSeconds);
    const double expected = std::min(most, std::max(0.0, call.values.get("rewardWood").real()));
    const double bonus = incomeFactor(call, "OfflineCollect"), wood = std::floor(expected * bonus * woodBuffFactor(call));
    call.player["OfflineWood"] = minutes >= kAdMinutes ? Json(amountText(wood)) : Json();
    call.object = Json::object();
    give(call, reward(DungeonKey, 0, std::floor(double(minutes / kKeyMinutes * kKeys) * bonus)));
    give(call, reward(KCoin, 0, std::floor(double(minutes / kKCoinMinutes * kKCoins) * bonus)));
    give(call, reward(Wood, 0, wood));
});

/// Gives the same wood again and a small extra, once for each offline reward.
const Route offlineAd("POST api/User/OffRewards/Do/Advertise/{player}", signedIn, [](Call& call) {
    if (call.player.get("OfflineWood").isNull()) return call.refuse(NotFinished);
    give(call, reward(Wood, 0, call.player.get("OfflineWood").real()));
    call.player.erase("OfflineWood");
    constexpr int kAdReward = 32600002;
    const Json& row = contentRow("tb_advertise_reward", "Id", kAdReward);
    if (!row.isNull()) give(call, reward(int(row.numberAt("ItemCategory")), 0, row.get("Quantity").real()));
});

/// Each half of the day has a reward. In every time zone, players can collect both between getting up and going to bed.
struct Window {
    int begin;
    int end;
    const char* title;
    Prize prizes[2];
};
constexpr Window kWindows[] = {{0, 12, "time_reward_first", {{Ruby, 0, 30}, {DungeonKey, 0, 5}}},
                               {12, 24, "time_reward_second", {{Ruby, 0, 30}, {KCoin, 0, 200}}}};
constexpr int kNotOpen = 1, kCollectedAlready = 7;  // the game has its own texts for these

const PlayerData timeWindows(10132, [](Call&) {
    Json list = Json::list();
    for (int day = 0; day < 7; ++day) {
        for (int i = 0; i < int(std::size(kWindows)); ++i) {
            list.add({{"Id", day * 10 + i + 1},
                      {"EventDayType", day},
                      {"BeginHour", kWindows[i].begin},
                      {"EndHour", kWindows[i].end},
                      {"EventTitle", kWindows[i].title}});
        }
    }
    return list;
});

const PlayerData timeRewards(10069, [](Call& call) {
    Json list = Json::list();
    for (const auto& [id, time] : call.player.get("TimeRewards").members())
        list.add({{"EventId", std::stoll(id)}, {"TimeUpdate", timeText(time.number())}});
    return list;
});

const Route timeReward("POST api/User/TimeRewardEvents/Request/{player}", signedIn, [](Call& call) {
    const std::int64_t hour = (call.now() + kAheadOfUtc) / kHour % 24;
    const std::int64_t weekday = (weekdayOf(call.now()) + 1) % 7;  // the ids count from Sunday
    const auto* open = std::ranges::find_if(kWindows, [&](const Window& each) { return each.begin <= hour && hour < each.end; });
    if (open == std::end(kWindows)) return call.refuse(kNotOpen);
    const std::int64_t id = weekday * 10 + (open - kWindows) + 1;
    Json& taken = call.player["TimeRewards"][id];
    if (isToday(call, taken.number())) return call.refuse(kCollectedAlready);
    taken = call.now();
    call.object = {{"EventId", id}, {"TimeUpdate", timeText(call.now())}};
    for (const Prize& prize : open->prizes) give(call, prize.entry());
});

Json adList(Call& call)
{
    Json list = Json::list();
    for (const auto& [type, record] : call.player.get("Ads").members()) {
        list.add({{"AdvType", std::stoll(type)}, {"TimeUpdate", timeText(record.numberAt("Time"))}, {"RewardCount", record.get("Count")}});
    }
    return list;
}

const PlayerData ads(10060, adList);
const Route adRewards("GET api/User/Advertiserewards/{player}", [](Call& call) { call.list = adList(call); });

const Route adWatched("POST api/User/Advertises/Record/{player}/{platform}", signedIn, [](Call& call) {
    Json& record = call.player["Ads"][call.number("advType")];
    const std::int64_t count = isToday(call, record.numberAt("Time")) ? record.numberAt("Count") : 0;
    const std::int64_t limit = contentRow("tb_advertise_reward", "AdvType", call.number("advType")).numberAt("RewardLimit");
    if (limit > 0 && count >= limit) return call.refuse(OverLimit);
    record = {{"Time", call.now()}, {"Count", count + 1}};
    countGoal(call, AdsWatched, 1);
});

/// If the player can't pay, the game undoes its own booking.
const Route convenience("POST api/User/Requests/Do/{player}/{type}", signedIn, [](Call& call) {
    const Json& row = contentRow("tb_item_convenient", "RequestType", call.number("type"));
    if (row.isNull()) return call.refuse(NoMatch);
    const bool paid = pay(call, int(row.numberAt("ItemCategory")), 0, row.get("Price").real());
    call.code = 0;
    call.object = {{"RequestActionId", call.number("type")}, {"PaySuccess", paid ? 1 : 0}};
});

}  // namespace
}  // namespace server
