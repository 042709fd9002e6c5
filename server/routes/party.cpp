#include "server/Content.h"
#include "server/Staff.h"

#include <algorithm>

namespace server {
namespace {

/// Pays for one level of a passive or a formation group; refuses if there is no such level.
bool payLevel(Call& call, const std::string& table, std::string_view owner, std::int64_t id, std::int64_t level)
{
    for (const Json& row : contentRows(table)) {
        if (row.get(owner).number() == id && row.numberAt("BuildUp") == level) return payRow(call, row);
    }
    call.refuse(OverLimit);
    return false;
}

// ---- Party passives: levels by id, in "Passives"

constexpr int kPassives = 10035;
constexpr int kLevelThatOpensPassive = 5;
constexpr int kLevelsPerRow = 10;

std::int64_t passiveLevel(const Json& player, const Json& passive) { return player.get("Passives").get(passive.numberAt("Id")).number(); }

bool isUnlocked(const Json& player, const Json& passive)
{
    std::int64_t total = 0;
    bool isHeldBack = false;
    for (const Json& other : contentRows("tb_item_passive")) {
        if (other.get("PassiveType") != passive.get("PassiveType")) continue;
        total += passiveLevel(player, other);
        const bool isAbove =
            other.get("SortLineX") == passive.get("SortLineX") && other.numberAt("SortLineLevel") < passive.numberAt("SortLineLevel");
        isHeldBack |= isAbove && passiveLevel(player, other) < kLevelThatOpensPassive;
    }
    return !isHeldBack && total >= (passive.numberAt("SortLineY") - 1) * kLevelsPerRow;
}

const PlayerData passives(kPassives, [](Call& call) {
    return listOf(call.player.get("Passives").members(),
                  [](const auto& passive) { return Json{{"PassiveId", std::stoll(passive.first)}, {"BuildUp", passive.second}}; });
});

const Route buildUpPassive("POST api/User/ItemPassives/BuildUp/{player}/{passive}", signedIn, [](Call& call) {
    const std::int64_t id = call.number("passive");
    const Json& passive = contentRow("tb_item_passive", "Id", id);
    if (passive.isNull()) return call.refuse(NoMatch);
    if (!isUnlocked(call.player, passive)) return call.refuse(NotFinished);

    const std::int64_t earned = std::max<std::int64_t>(call.number("Kcoin"), 0);
    setOwned(call.player, KCoin, 0, owned(call.player, KCoin) + double(earned));
    countGoal(call, KCoinGained, earned);

    const std::int64_t level = passiveLevel(call.player, passive) + 1;
    if (!payLevel(call, "tb_item_passive_upgrade", "PassiveId", id, level)) return;
    call.player["Passives"][id] = level;
    countGoal(call, PassiveBuildUps, 1);
    call.object = {{"PassiveId", id}, {"BuildUp", level}};
});

/// "set_passives,ROW,LEVEL": sets all passives of that row, in all trees.
const StaffCommand setPassives("set_passives", {kPassives}, [](Call& call, const Words& words) {
    for (const Json& passive : contentRows("tb_item_passive")) {
        if (passive.numberAt("SortLineY") != words.number(0)) continue;
        call.player["Passives"][passive.numberAt("Id")] = std::clamp<std::int64_t>(words.number(1), 0, passive.numberAt("Maximum"));
    }
});

// ---- Formation groups: levels by id, in "FormationGroups"

constexpr int kFormationGroups = 10042;
constexpr int kDefaultGroup = 51001001;  // everybody owns it
constexpr int kLevelThatOpensGroup = 10;

std::int64_t groupLevel(const Json& player, std::int64_t id) { return player.get("FormationGroups").get(id).number(id == kDefaultGroup); }
Json groupRecord(const Json& player, std::int64_t id) { return {{"FormationGroupId", id}, {"BuildUp", groupLevel(player, id)}}; }

void setGroupLevel(Call& call, std::int64_t id, std::int64_t level)
{
    call.player["FormationGroups"][id] = level;
    call.object = groupRecord(call.player, id);
}

const PlayerData formationGroups(kFormationGroups, [](Call& call) {
    Json list = Json::list();
    for (const Json& group : contentRows("tb_item_formation_group")) {
        if (const auto id = group.numberAt("Id"); groupLevel(call.player, id) > 0) list.add(groupRecord(call.player, id));
    }
    return list;
});

const Route buyGroup("POST api/User/ItemFormationGroups/Buy/{player}/{group}", signedIn, [](Call& call) {
    const std::int64_t id = call.number("group");
    const Json& group = contentRow("tb_item_formation_group", "Id", id);
    if (group.isNull()) return call.refuse(NoMatch);
    if (groupLevel(call.player, id) > 0) return call.refuse(AlreadyUsed);
    for (const Json& other : contentRows("tb_item_formation_group")) {
        const bool comesBefore = other.numberAt("SortNo") < group.numberAt("SortNo");
        if (comesBefore && groupLevel(call.player, other.numberAt("Id")) < kLevelThatOpensGroup) return call.refuse(NotFinished);
    }
    if (payRow(call, group)) setGroupLevel(call, id, 1);
});

const Route buildUpGroup("POST api/User/ItemFormationGroups/BuildUp/{player}/{group}", signedIn, [](Call& call) {
    const std::int64_t id = call.number("group");
    const std::int64_t level = groupLevel(call.player, id);
    if (level == 0) return call.refuse(NoMatch);
    if (payLevel(call, "tb_item_formation_upgrade", "FormationGroupId", id, level + 1)) setGroupLevel(call, id, level + 1);
});

/// "set_formation,GROUP,LEVEL"
const StaffCommand setFormation("set_formation", {kFormationGroups}, [](Call& call, const Words& words) {
    if (contentRow("tb_item_formation_group", "Id", words.number(0)).isNull()) return call.refuse(NoMatch);
    call.player["FormationGroups"][words.number(0)] = std::max<std::int64_t>(words.number(1), 1);
});

}  // namespace
}  // namespace server
