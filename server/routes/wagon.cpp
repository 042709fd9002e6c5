#include "server/Buffs.h"
#include "server/Content.h"
#include "server/Staff.h"

#include <cmath>

/// The wagon fills with gold over time, and is upgraded with wood.
namespace server {
namespace {

constexpr int kGoldBuff = 3;
constexpr int kWagonAd = 19;

/// A new player's wagon begins to fill when the game first requests it.
Json& wagonOf(Call& call)
{
    Json& wagon = call.player["Wagon"];
    if (wagon.isNull()) wagon = {{"Grade", 1}, {"BuildUp", 1}, {"Collected", call.now()}};
    return wagon;
}

std::int64_t gradeOf(const Json& wagon) { return knownLevel("tb_wagon_level", "Grade", wagon.numberAt("Grade")); }

const Json& levelRow(const Json& wagon, int gradesOn = 0) { return contentRow("tb_wagon_level", "Grade", gradeOf(wagon) + gradesOn); }

Json record(Call& call)
{
    const Json& wagon = wagonOf(call);
    return {{"Grade", gradeOf(wagon)}, {"BuildUp", wagon.get("BuildUp")}, {"TimeUpdate", timeText(wagon.numberAt("Collected"))}};
}

/// Adds the wood that the game has collected since its last report, and then takes the price.
bool payWood(Call& call, double cost)
{
    grant(call.player, reward(Wood, 0, std::max(0.0, call.body.get("Wood").real())));
    return pay(call, Wood, 0, cost);
}

const PlayerData wagons(10065, [](Call& call) { return Json::list({record(call)}); });
const Route list("GET api/User/Wagons/{player}", [](Call& call) { call.list = Json::list({record(call)}); });

const Route collect("POST api/User/Wagons/Collect/{player}", signedIn, [](Call& call) {
    Json& wagon = wagonOf(call);
    const Json& level = levelRow(wagon);
    const auto& infos = contentRows("tb_wagon_info");
    const std::int64_t interval = infos.empty() ? 0 : infos.back().numberAt("GoldGenSec");
    const std::int64_t stored = std::min(call.now() - wagon.numberAt("Collected"), level.numberAt("GenSecLimit"));
    if (interval <= 0 || stored < interval) return call.refuse(NotFinished);

    const double step = level.get("BasicValue").real() + level.get("BuildUpValue").real() * wagon.get("BuildUp").real();
    const double bonus = incomeFactor(call, "GoldCollect");
    wagon["Collected"] = call.now();
    give(call, reward(Gold, 0, std::floor(step * double(stored / interval) * bonus * (1 + activeBuff(call, kGoldBuff)))));
    call.object = record(call);
});

const Route buildUp("POST api/User/Wagons/BuildUp/{player}/{steps}", signedIn, [](Call& call) {
    Json& wagon = wagonOf(call);
    const std::int64_t from = wagon.numberAt("BuildUp");
    const std::int64_t steps = call.number("steps");
    if (steps < 1) return call.refuse(NoInput);
    if (steps > levelRow(wagon, 1).numberAt("ReqBuildUp") - from) return call.refuse(OverLimit);
    const double levelsPaid = double(steps) * double(2 * from + steps + 1) / 2;  // the step to build-up n costs n times the base
    if (!payWood(call, levelRow(wagon).get("Cost").real() * levelsPaid)) return;
    wagon["BuildUp"] = from + steps;
    call.object = record(call);
});

const Route upgrade("POST api/User/Wagons/Upgrade/{player}", signedIn, [](Call& call) {
    Json& wagon = wagonOf(call);
    const Json& next = levelRow(wagon, 1);
    if (next.isNull()) return call.refuse(OverLimit);
    if (wagon.numberAt("BuildUp") < next.numberAt("ReqBuildUp")) return call.refuse(NotFinished);
    if (!payWood(call, next.get("Cost").real())) return;
    wagon["Grade"] = next.get("Grade");
    wagon["BuildUp"] = 1;
    call.object = record(call);
});

/// The game calculates the wood.
const Route adReward("POST api/User/Wagons/Advertise/{player}", signedIn, [](Call& call) {
    if (useAdView(call, kWagonAd)) give(call, reward(Wood, 0, std::max(0.0, call.values.get("rewardWood").real())));
});

/// set_wagon,GRADE,BUILDUP,SECONDS since the last collection. A build-up of 0 means the grade's last one, -1 the one before it, and so on.
const StaffCommand setWagon("set_wagon", {10065}, [](Call& call, const Words& words) {
    Json& wagon = wagonOf(call);
    wagon["Grade"] = words.number(0, 1);
    if (levelRow(wagon).get("Grade") != wagon.get("Grade")) return call.refuse(NoMatch);
    const std::int64_t buildUp = words.number(1, 1);
    wagon["BuildUp"] = buildUp > 0 ? buildUp : std::max<std::int64_t>(1, levelRow(wagon, 1).numberAt("ReqBuildUp") + buildUp);
    wagon["Collected"] = call.now() - words.number(2);
});

}  // namespace
}  // namespace server
