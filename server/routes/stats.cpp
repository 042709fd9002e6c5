#include "server/Content.h"
#include "server/Player.h"

/// The game reports its income bonuses, always all of them.
namespace server {
namespace {

struct Bonus {
    const char* name;
    int collectType;
};
constexpr Bonus kBonuses[] = {{"GoldCollect", 1},    {"RubyCollect", 2}, {"KeyCollect", 3},    {"KCoinCollect", 4},
                              {"OfflineCollect", 5}, {"WoodCollect", 6}, {"StoneCollect", 10}, {"RelicCollect", 11}};

/// The level of an artifact that the player owns at that grade, or of a passive; 0 without it.
std::int64_t levelOf(const Json& player, const Json& item, const Json& grade)
{
    for (const Json& artifact : player.get("Artifacts").items()) {
        if (artifact.get("ArtifactId") == item && artifact.get("Grade") == grade) return artifact.numberAt("BuildUp");
    }
    return player.get("Passives").get(item.number()).number();
}

/// The total from the player's artifacts and passives.
std::int64_t most(const Json& player, const Bonus& bonus)
{
    std::int64_t rate = kPlainIncome;
    for (const Json& row : contentRows("tb_stat_collect")) {
        if (row.numberAt("CollectType") != bonus.collectType) continue;
        const std::int64_t level = levelOf(player, row.get("ItemId"), row.get("Grade"));
        if (level > 0) rate += row.numberAt("BasicRate") + row.numberAt("BuildUpRate") * level;
    }
    return rate;
}

const Route report("POST api/User/StatCollects/Change/{player}", signedIn, [](Call& call) {
    if (call.body.numberAt("UserId") != call.playerId) return call.refuse(NoInput);
    for (const Bonus& bonus : kBonuses)
        call.player["Collect"][bonus.name] =
            std::clamp<std::int64_t>(call.body.get(bonus.name).number(), kPlainIncome, most(call.player, bonus));
    call.object = call.player.get("Collect");
});

}  // namespace
}  // namespace server
