/*
 * Keeps a player's pieces in a map from id to piece and serves the requests that change them. A
 * piece carries its own state (kind, grade, level and wearer), while limits, prices and yields
 * come from content tables through kindOf() and rowsFor(). Handlers fetch a piece with
 * findPiece(), which records the refusal if there is none, then check the rules and change the
 * piece in place. A piece spent as material or extracted is erased, so nothing may use a pointer
 * to it afterwards. The staff command shares wear() and the level limit with the game's requests.
 */
#include "server/Content.h"
#include "server/Staff.h"

#include <utility>

/// The player's equipment: wearing, build-ups, grade-ups and extractions.
namespace server {
namespace {

// After these refusals, the game requests its equipment again.
constexpr int kNothingToWear = 1, kNothingToExtract = 2, kWorn = 4, kNothingToBuildUp = -1;

const Json& kindOf(const Json& piece) { return contentRow("tb_item_equipment", "Id", piece.numberAt("EquipmentId")); }
/// A hero that has been removed from the table wears nothing.
bool isWorn(const Json& piece) { return !contentRow("tb_hero", "Id", piece.numberAt("LinkHeroId")).isNull(); }

/// If the player has no such piece, refuses and returns null.
Json* findPiece(Call& call, std::int64_t id, int refusal = NoMatch)
{
    // get() looks without adding anything. The piece is reached through [] after it is known to
    // exist, because [] on an unknown id would leave an empty piece behind.
    if (!call.player.get("Equipment").get(id).isNull()) return &call.player["Equipment"][id];
    call.refuse(refusal);
    return nullptr;
}

/// The rows for this piece in a table of levels or yields.
std::vector<const Json*> rowsFor(const Json& piece, const char* table)
{
    // The type comes from the row of the kind, but the grade from the piece itself. Whoever
    // changes a piece's kind must therefore set its grade too, as gradeUp does.
    const Json& type = kindOf(piece).get("EquipmentType");
    std::vector<const Json*> rows;
    for (const Json& row : contentRows(table)) {
        if (row.get("EquipmentType") == type && row.get("Grade") == piece.get("Grade")) rows.push_back(&row);
    }
    return rows;
}

bool hasLevelsLeft(const Json& piece)
{
    const auto levels = rowsFor(piece, "tb_item_equipment_buildup");
    // The first matching row sets the limit: with a Maximum of 10, a piece at 9 can still grow and
    // one at 10 can't. Without any row there is nothing to build up, so such a piece also counts
    // as finished for gradeUp.
    return !levels.empty() && piece.numberAt("BuildUp") < levels.front()->numberAt("Maximum");
}

Json pieceList(Call& call)
{
    return listOf(call.player.get("Equipment").members(), [](const auto& each) { return each.second; });
}

const PlayerData equipment(10039, pieceList);
const Route list("GET api/User/Equipments/{player}", [](Call& call) { call.list = pieceList(call); });
const Route check("POST api/User/Equipments/Check/{player}", signedIn, [](Call&) {});

// ---- Wearing

/// Replaces what the hero wears in that slot. Hero 0 takes the piece off.
bool wear(Call& call, std::int64_t id, std::int64_t hero)
{
    Json* piece = findPiece(call, id, kNothingToWear);
    if (!piece) return false;
    if (hero != 0) {
        const Json& kind = kindOf(*piece);
        // The hero must belong to the player and have the class that this kind requires. Both are
        // checked before anything is taken off.
        if (owned(call.player, Hero, hero) < 1 || contentRow("tb_hero", "Id", hero).get("HeroClass") != kind.get("ReqClass")) {
            call.refuse(NoMatch);
            return false;
        }
        // A slot is an EquipmentType, so the hero's other piece of that type comes off. If the
        // hero already wears this very piece, the loop takes it off as well, and the assignment
        // after the loop puts it back.
        for (const auto& [otherId, other] : call.player.get("Equipment").members()) {
            if (other.numberAt("LinkHeroId") == hero && kindOf(other).get("EquipmentType") == kind.get("EquipmentType"))
                call.player["Equipment"][otherId]["LinkHeroId"] = 0;
        }
    }
    (*piece)["LinkHeroId"] = hero;
    return true;
}

const Route equipAll("POST api/User/Equipments/Equip/All/{player}", signedIn, [](Call& call) {
    for (const Json& change : call.body.items()) {
        if (!wear(call, change.numberAt("UserEquipmentId"), change.numberAt("LinkHeroId"))) return;
    }
    // A whole list counts as one action for the goal, however many pieces it moves.
    countGoal(call, Equips, 1);
});

const Route equip("POST api/User/Equipments/Equip/{player}/{piece}/{hero}", signedIn, [](Call& call) {
    if (wear(call, call.number("piece"), call.number("hero"))) countGoal(call, Equips, 1);
});

const Route unequip("POST api/User/Equipments/Unequip/{player}/{piece}", signedIn, [](Call& call) { wear(call, call.number("piece"), 0); });

// ---- Growing

/// Adds one level, for another piece of the same kind that nobody wears. Null after a refusal.
const Json* buildUp(Call& call, std::int64_t id, std::int64_t materialId)
{
    Json* piece = findPiece(call, id);
    const Json* material = findPiece(call, materialId);
    if (!piece || !material) return nullptr;

    // Both pointers lead into the player's own pieces, so equal addresses mean that the request
    // named one piece twice. A piece can't be its own material.
    const bool serves = material != piece && !isWorn(*material) && material->get("EquipmentId") == piece->get("EquipmentId");
    if (!serves || !hasLevelsLeft(*piece)) {
        // Unsuitable material is reported first; OverLimit means that the material would do but
        // the piece is at its highest level.
        call.refuse(serves ? OverLimit : NoMatch);
        return nullptr;
    }
    call.player["Equipment"].erase(std::to_string(materialId));
    (*piece)["BuildUp"] = piece->numberAt("BuildUp") + 1;
    countGoal(call, EquipmentBuildUps, 1);
    return piece;
}

const Route buildUpOne("POST api/User/Equipments/BuildUp/{player}/{piece}/{levels}", signedIn, [](Call& call) {
    if (const Json* piece = buildUp(call, call.number("piece"), call.number("consumeUserEquipmentId"))) call.object = *piece;
});

const Command buildUpMany(12001, signedIn, [](Call& call) {
    // This is a copy of the request's steps. Each one gets the level it led to, and the list goes
    // back as the answer. If a target at level 3 appears twice, its steps report 4 and 5.
    Json steps = call.body.get("UserEquipmentBuild");
    if (steps.items().empty()) return call.refuse(NoInput);
    for (Json& step : steps.items()) {
        const Json* piece = buildUp(call, step.numberAt("TargetUserEquipmentId"), step.numberAt("ConsumeUserEquipmentId"));
        if (!piece) return call.refuse(kNothingToBuildUp);
        step["BuildUp"] = piece->get("BuildUp");
    }
    call.reply(12001, {{"List", steps}});
});

const Route gradeUp("POST api/User/Equipments/Upgrade/{player}/{piece}", signedIn, [](Call& call) {
    Json* piece = findPiece(call, call.number("piece"));
    if (!piece) return;
    const Json& next = contentRow("tb_item_equipment", "Id", kindOf(*piece).numberAt("NextEquipmentId"));
    if (next.isNull()) return call.refuse(OverLimit);
    // Both refusals come before the payment. The piece needs a next kind and must have used up its
    // levels in the present one.
    if (hasLevelsLeft(*piece)) return call.refuse(NotFinished);

    // The price depends on the grade that the piece will have, not on its present one. It can
    // consist of several rows, and each matching row is paid.
    for (const Json& cost : contentRows("tb_item_equipment_upgrade")) {
        if (cost.get("Grade") != next.get("BasicGrade")) continue;
        if (!payRow(call, cost)) return;
    }
    (*piece)["EquipmentId"] = next.get("Id");
    (*piece)["Grade"] = next.get("BasicGrade");
    (*piece)["BuildUp"] = 1;
    countGoal(call, EquipmentGradeUps, 1);
    call.object = *piece;
});

// ---- Extracting

/// Puts the rewards into the answer's list.
void extract(Call& call, const Json& ids)
{
    // Yields are collected first and given after the last piece has passed its checks, so a
    // refusal in the middle of the list gives no rewards.
    Yield yield;
    for (const Json& id : ids.items()) {
        const Json* piece = findPiece(call, id.number(), kNothingToExtract);
        if (!piece) return;
        if (isWorn(*piece)) return call.refuse(kWorn);
        for (const Json* row : rowsFor(*piece, "tb_item_equipment_extract")) yield.add(*row, piece->get("BuildUp").real());
        // Erasing at once also deals with an id that is listed twice: the second time, findPiece()
        // no longer finds it and refuses.
        call.player["Equipment"].erase(std::to_string(id.number()));
    }
    countGoal(call, Extractions, std::int64_t(ids.items().size()));
    for (const auto& [item, quantity] : yield) give(call, reward(item.first, item.second, quantity));
}

const Route extractOne("POST api/User/Equipments/Extract/{player}/{piece}", signedIn,
                       [](Call& call) { extract(call, Json::list({call.number("piece")})); });

const Command extractMany(12002, signedIn, [](Call& call) {
    const Json& ids = call.body.get("UserEquipmentIds");
    if (ids.items().empty()) return call.refuse(NoInput);
    extract(call, ids);
    // extract() has left the rewards in call.list. They move into the reply, and an empty list
    // takes their place, so they aren't in both.
    if (call.code == 0) call.reply(12002, {{"Reward", std::exchange(call.list, Json::list())}});
});

/// add_equipment,KIND[,COUNT[,LEVEL[,HERO]]]: the hero wears the last of them.
const StaffCommand addEquipment("add_equipment", {10039}, [](Call& call, const Words& words) {
    constexpr int kMost = 1000;
    const std::int64_t kind = words.number(0), count = words.number(1, 1), level = words.number(2, 1);
    if (contentRow("tb_item_equipment", "Id", kind).isNull() || count < 1 || count > kMost) return call.refuse(NoInput);

    const Json added = grant(call.player, reward(Equipment, kind, double(count)));
    for (const Json& entry : added.items()) {
        // Levels are added one at a time, so a LEVEL beyond the table's maximum ends at that
        // maximum.
        Json& piece = call.player["Equipment"][entry.numberAt("Id")];
        while (piece.numberAt("BuildUp") < level && hasLevelsLeft(piece)) piece["BuildUp"] = piece.numberAt("BuildUp") + 1;
    }
    // The list has at least one entry here because a COUNT below 1 was refused above. A HERO of 0
    // leaves the piece unworn.
    wear(call, added.items().back().numberAt("Id"), words.number(3));
});

}  // namespace
}  // namespace server
