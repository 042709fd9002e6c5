#include "server/Passes.h"

#include "server/Content.h"
#include "server/Staff.h"

namespace server {
namespace {

const PlayerData passes(10067, [](Call& call) {
    return listOf(contentRows("tb_item_pass"), [&](const Json& row) {
        return Json{{"PassId", row.get("Id")}, {"Quantity", int(hasPass(call.player, PassType(row.numberAt("PassType"))))}};
    });
});

const StaffCommand setPass("set_pass", {10067}, [](Call& call, const Words& words) {
    if (contentRow("tb_item_pass", "PassType", words.number(0)).isNull()) return call.refuse(NoMatch);
    grantPass(call.player, PassType(words.number(0)));
});

}  // namespace

bool hasPass(const Json& player, PassType type) { return player.get("Passes").get(std::int64_t(type)).flag(); }

void grantPass(Json& player, PassType type) { player["Passes"][std::int64_t(type)] = true; }

}  // namespace server
