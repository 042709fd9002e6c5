#include "server/Player.h"

#include <algorithm>

/// A race that lasts a week: who kills the most monsters. Joining takes part until the week is over; then the
/// rank pays once, and the player may join again.
namespace server {
namespace {

constexpr int kEvent = 1, kGroup = 1, kGoal = NormalKills;
constexpr std::size_t kPageSize = 20;

struct Tier {
    int lastRank;
    int ruby;
};
constexpr Tier kTiers[] = {{1, 1000}, {3, 600}, {10, 300}, {100, 100}};

/// Weeks begin on Monday by the server's clock.
std::int64_t week(const Call& call) { return (call.now() + kAheadOfUtc + 3 * kDay) / (7 * kDay); }

std::int64_t weekBegin(std::int64_t week) { return week * 7 * kDay - 3 * kDay - kAheadOfUtc; }

std::int64_t score(const Json& player, std::int64_t week)
{
    const Json& race = player.get("Race");
    if (race.get("Week").number() != week) return 0;
    return race.get("Final").number(goalCount(player, kGoal) - race.get("Start").number());
}

/// All who take part in that week, the best first; a few rivals keep the race going.
std::vector<Json> ranking(Call& call, std::int64_t week)
{
    constexpr const char* kRivals[] = {"Aldis", "Berwyn", "Corvin", "Dagny", "Edda", "Falk", "Greta"};
    std::vector<Json> rows;
    for (int i = 0; i < int(std::size(kRivals)); ++i)
        rows.push_back({{"UserId", i + 1}, {"Nickname", kRivals[i]}, {"Quantity", (i + 1) * (i + 1) * 150}});
    for (const auto& [account, id] : call.server.common()["Accounts"].members()) {
        const Json& player = call.server.player(id.number());
        if (player.get("Race").get("Week").number() == week) {
            rows.push_back({{"UserId", id}, {"Nickname", player.get("Nickname")}, {"Quantity", score(player, week)}});
        }
    }
    std::ranges::stable_sort(rows, std::ranges::greater(), [](const Json& row) { return row.get("Quantity").number(); });
    for (std::size_t i = 0; i < rows.size(); ++i) {
        Json& row = rows[i];
        row["Id"] = row["Ranks"] = i + 1;
        row["RankEventId"] = kEvent;
        row["GroupNo"] = kGroup;
        row["GoalType"] = kGoal;
        row["RepeatNo"] = week;
    }
    return rows;
}

/// The player's own part in the race. The rank is settled when the week is over.
Json& race(Call& call)
{
    Json& race = call.player["Race"];
    const std::int64_t joined = race.get("Week").number();
    if (joined && joined < week(call) && race.get("Rank").isNull()) {
        race["Final"] = score(call.player, joined);
        for (const Json& row : ranking(call, joined)) {
            if (row.get("UserId").number() == call.playerId) race["Rank"] = row.get("Ranks");
        }
    }
    return race;
}

Json userEvent(Call& call)
{
    const Json& own = race(call);
    return {{"Id", kEvent},
            {"RankEventId", kEvent},
            {"UserId", call.playerId},
            {"RepeatNo", own.get("Week")},
            {"GoalType", kGoal},
            {"GroupNo", kGroup},
            {"Quantity", score(call.player, own.get("Week").number())},
            {"UserRank", own.get("Rank").number()}};
}

Json rewardState(Call& call)
{
    const Json& own = race(call);
    return {{"Id", kEvent},
            {"RankEventId", kEvent},
            {"UserId", call.playerId},
            {"RepeatNo", own.get("Week")},
            {"RewardId", own.get("Rank").number()},
            {"IsReceive", own.get("Paid").number()}};
}

Json ifJoined(Call& call, Json (*entry)(Call&))
{
    Json list = Json::list();
    if (!race(call).get("Week").isNull()) list.add(entry(call));
    return list;
}

const Route groups("GET api/Resource/RankingInfos/{event}", [](Call& call) {
    call.list = Json::list();
    if (call.number("event") != kEvent) return;
    call.list.add({{"Id", kGroup},
                   {"RankEventId", kEvent},
                   {"GroupNo", kGroup},
                   {"UserCount", ranking(call, week(call)).size()},
                   {"RankState", 1},
                   {"RankingDate", timeText(call.now())}});
});

const Route tiers("GET api/Resource/RankRewards/{event}", [](Call& call) {
    call.list = Json::list();
    if (call.number("event") != kEvent) return;
    int id = 0;
    for (const Tier& tier : kTiers)
        call.list.add({{"Id", ++id}, {"RankEventId", kEvent}, {"RankRate", tier.lastRank}, {"PackageGroupId", id}, {"DetailsText", ""}});
});

const Route page("GET api/Resource/RankEventDatas/{event}/{group}", [](Call& call) {
    const auto rows = ranking(call, week(call));
    const auto first = std::size_t(std::clamp<std::int64_t>(call.number("pageNo"), 1, INT32_MAX) - 1) * kPageSize;
    call.list = Json::list();
    if (call.number("event") != kEvent || call.number("group") != kGroup) return;
    for (std::size_t i = first; i < std::min(first + kPageSize, rows.size()); ++i) call.list.add(rows[i]);
});

const Route ownEvents("GET api/User/RankEvents/{player}", [](Call& call) { call.list = ifJoined(call, userEvent); });
const Route ownRewards("GET api/User/RankRewards/{player}", [](Call& call) { call.list = ifJoined(call, rewardState); });

const Route join("POST api/User/RankEvents/join/{player}/{event}", [](Call& call) {
    if (call.number("event") != kEvent) return call.refuse(NoMatch);
    const Json& own = race(call);
    const bool over = own.get("Week").isNull() || own.get("Paid").number();
    if (!over) return call.refuse(AlreadyUsed);
    call.player["Race"] = {{"Week", week(call)}, {"Start", goalCount(call.player, kGoal)}};
    call.object = userEvent(call);
    call.list = Json::list({call.object});
});

const Route claim("POST api/User/RankRewards/Request/{player}/{event}", signedIn, [](Call& call) {
    constexpr int kNothingToClaim = 8;  // the game has a text of its own for it
    Json& own = race(call);
    const std::int64_t rank = own.get("Rank").number();
    if (call.number("event") != kEvent || !rank || own.get("Paid").number()) return call.refuse(kNothingToClaim);
    own["Paid"] = 1;
    call.object = rewardState(call);
    const auto* tier = std::ranges::find_if(kTiers, [&](const Tier& each) { return rank <= each.lastRank; });
    if (tier == std::end(kTiers)) return;
    give(call, reward(Ruby, 0, tier->ruby));
    call.list.items().back()["PackageItemId"] = 0;
});

const PlayerData events(10125, [](Call& call) {
    return Json::list({Json{{"Id", kEvent},
                            {"GoalType", kGoal},
                            {"Repeatable", 1},
                            {"ResetType", 3},
                            {"ContentsGroup", 0},
                            {"JoinType", 0},
                            {"JoinUserType", 0},
                            {"JoinUserLimit", 0},
                            {"JoinUserGroupLimit", 100},
                            {"RepeatCount", 0},
                            {"GroupCount", 1},
                            {"RefreshTime", 60},
                            {"RankTitle", "data_rank_event"},
                            {"RepeatTime", timeText(weekBegin(week(call) + 1))},
                            {"RankUpdate", timeText(call.now())},
                            {"RankBegin", timeText(weekBegin(week(call)))},
                            {"RankEnd", timeText(weekBegin(week(call) + 1))}}});
});
const PlayerData userEvents(10061, [](Call& call) { return ifJoined(call, userEvent); });
const PlayerData userRewards(10062, [](Call& call) { return ifJoined(call, rewardState); });

}  // namespace
}  // namespace server
