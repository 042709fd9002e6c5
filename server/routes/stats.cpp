#include "server/Player.h"

/// The game reports its bonuses on income, always all of them.
namespace server {
namespace {

constexpr const char* kBonuses[] = {"GoldCollect",    "RubyCollect", "KeyCollect",   "KCoinCollect",
                                    "OfflineCollect", "WoodCollect", "StoneCollect", "RelicCollect"};

const Route report("POST api/User/StatCollects/Change/{player}", signedIn, [](Call& call) {
    if (call.body.numberAt("UserId") != call.playerId) return call.refuse(NoInput);
    for (const char* bonus : kBonuses) call.player["Collect"][bonus] = call.body.get(bonus).number(kPlainIncome);
    call.object = call.player.get("Collect");
});

}  // namespace
}  // namespace server
