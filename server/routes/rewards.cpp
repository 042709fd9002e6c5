#include "server/Content.h"
#include "server/Player.h"

#include <algorithm>

/// Rewards that time brings, and what the player does for ads and conveniences.
namespace server {
namespace {

// Time away: one key and one kcoin for each of these spans, in minutes; wood as the game works it out.
constexpr int kKeyMinutes = 30, kKCoinMinutes = 10, kLongestMinutes = 12 * 60;

const PlayerData offlineSettings(10124, [](Call&) {
    return Json::list({Json{{"MobRate", 10},
                            {"WoodRate", 100},
                            {"KeyDuration", kKeyMinutes},
                            {"KeyCount", 1},
                            {"KCoinDuration", kKCoinMinutes},
                            {"KCoinCount", 1},
                            {"MaxTime", kLongestMinutes}}});
});

const Route offline("POST api/User/OffRewards/Do/{player}", signedIn, [](Call& call) {
    Json& logoff = call.player["Logoff"];
    const std::int64_t seconds = call.now() - logoff.number(call.now());
    if (call.text("logOff") != timeText(logoff.number()) || seconds < (kKeyMinutes + 1) * 60) return call.refuse(NotFinished);
    const std::int64_t minutes = std::min<std::int64_t>(seconds / 60, kLongestMinutes);
    logoff = call.now();  // the time is paid for
    const double wood = std::max(0.0, amount(call.values.get("rewardWood")));
    call.player["OfflineWood"] = amountText(wood);
    call.object = Json::object();
    give(call, reward(DungeonKey, 0, double(minutes / kKeyMinutes)));
    give(call, reward(KCoin, 0, double(minutes / kKCoinMinutes)));
    give(call, reward(Wood, 0, wood));
});

/// The same wood again and a small extra, once for each offline reward.
const Route offlineAd("POST api/User/OffRewards/Do/Advertise/{player}", signedIn, [](Call& call) {
    if (call.player.get("OfflineWood").isNull()) return call.refuse(NotFinished);
    give(call, reward(Wood, 0, amount(call.player.get("OfflineWood"))));
    call.player.erase("OfflineWood");
    constexpr int kAdReward = 32600002;
    const Json& row = contentRow("tb_advertise_reward", "Id", kAdReward);
    if (!row.isNull()) give(call, reward(int(row.get("ItemCategory").number()), 0, row.get("Quantity").real()));
});

/// Every day has a reward at noon and one in the evening.
struct Window {
    int begin;
    int end;
};
constexpr Window kWindows[] = {{12, 14}, {19, 21}};

const PlayerData timeWindows(10132, [](Call&) {
    Json list = Json::list();
    for (int day = 0; day < 7; ++day) {
        for (int i = 0; i < int(std::size(kWindows)); ++i) {
            list.add({{"Id", day * 10 + i + 1},
                      {"EventDayType", day},
                      {"BeginHour", kWindows[i].begin},
                      {"EndHour", kWindows[i].end},
                      {"EventTitle", "data_time_reward"}});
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
    const std::int64_t local = call.now() + kAheadOfUtc;
    const std::int64_t hour = local / kHour % 24,
                       weekday = (local / (24 * kHour) + 4) % 7;  // 1970 began on a Thursday
    const auto* open = std::ranges::find_if(kWindows, [&](const Window& each) { return each.begin <= hour && hour < each.end; });
    if (open == std::end(kWindows)) return call.refuse(NotFinished);
    const std::int64_t id = weekday * 10 + (open - kWindows) + 1;
    Json& taken = call.player["TimeRewards"][id];
    if (isToday(call, taken.number())) return call.refuse(AlreadyUsed);
    taken = call.now();
    call.object = {{"EventId", id}, {"TimeUpdate", timeText(call.now())}};
    give(call, reward(Ruby, 0, 50));
});

Json adList(Call& call)
{
    Json list = Json::list();
    for (const auto& [type, record] : call.player.get("Ads").members()) {
        list.add(
            {{"AdvType", std::stoll(type)}, {"TimeUpdate", timeText(record.get("Time").number())}, {"RewardCount", record.get("Count")}});
    }
    return list;
}

const PlayerData ads(10060, adList);
const Route adRewards("GET api/User/Advertiserewards/{player}", [](Call& call) { call.list = adList(call); });

const Route adWatched("POST api/User/Advertises/Record/{player}/{platform}", signedIn, [](Call& call) {
    Json& record = call.player["Ads"][call.number("advType")];
    const std::int64_t count = isToday(call, record.get("Time").number()) ? record.get("Count").number() : 0;
    const std::int64_t limit = contentRow("tb_advertise_reward", "AdvType", call.number("advType")).get("RewardLimit").number();
    if (limit > 0 && count >= limit) return call.refuse(OverLimit);
    record = {{"Time", call.now()}, {"Count", count + 1}};
    countGoal(call, AdsWatched, 1);
});

/// Without enough to pay the game takes its own booking back.
const Route convenience("POST api/User/Requests/Do/{player}/{type}", signedIn, [](Call& call) {
    const Json& row = contentRow("tb_item_convenient", "RequestType", call.number("type"));
    if (row.isNull()) return call.refuse(NoMatch);
    const bool paid = pay(call, int(row.get("ItemCategory").number()), 0, row.get("Price").real());
    call.code = 0;
    call.object = {{"RequestActionId", call.number("type")}, {"PaySuccess", paid ? 1 : 0}};
});

}  // namespace
}  // namespace server
