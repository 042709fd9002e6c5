/*
 * Keeps a player's artifacts as JSON rows in the player's own record, lists them, and sells slots,
 * new artifacts, swaps, levels and grades. The paid routes look up or draw what they need first,
 * then take the price through payAll, and change the artifacts or the slot count only once that
 * has succeeded. Prices come from content tables, and a step without a price row is refused, so
 * the tables also set the upper limits. The number of owned artifacts doubles as the last used
 * slot number, which works because nothing here removes an artifact.
 */
#include "server/Content.h"
#include "server/Staff.h"

#include <algorithm>

// A player's artifacts are in "Artifacts", in the order of their slots; "ArtifactCount" is the number of slots.
namespace server {
namespace {

constexpr int kArtifacts = 10036;
constexpr int kBasicResources = 10079;
constexpr int kRelicStone = 30420101;
constexpr int kSlots = 9;
constexpr int kNothingToChangeTo = 2;
// Indexed by rarity minus one. With one unowned artifact of each rarity there are 6 + 3 + 1 = 10
// lots, so the chances are 60, 30 and 10 percent.
constexpr std::size_t kLotsByRarity[] = {6, 3, 1};

std::int64_t ownedCount(const Json& player) { return std::ssize(player.get("Artifacts").items()); }

// The result points into the player's own list, so writing through it changes the player. It is
// null if no artifact has that value in `member`.
Json* findArtifact(Json& player, std::string_view member, std::int64_t value)
{
    auto& artifacts = player["Artifacts"].items();
    const auto found = std::ranges::find(artifacts, value, [&](const Json& artifact) { return artifact.get(member).number(); });
    return found == artifacts.end() ? nullptr : &*found;
}

// The new slot number is the count plus one, which keeps "ListNo" running from 1 without gaps. The
// reference lets the caller go on editing the stored row.
Json& addArtifact(Json& player, std::int64_t id, std::int64_t grade, std::int64_t level)
{
    const std::int64_t slot = ownedCount(player) + 1;
    return player["Artifacts"].add({{"ArtifactId", id}, {"ListNo", slot}, {"Grade", grade}, {"BuildUp", level}, {"Quantity", 1}});
}

/// An artifact that the player doesn't own yet, rare ones less often; 0 if there is none.
std::int64_t drawArtifact(Call& call)
{
    std::vector<std::int64_t> lots;
    for (const Json& row : contentRows("tb_item_artifact")) {
        const std::int64_t id = row.numberAt("Id");
        // The clamp keeps the index below within the array: a grade under 1 counts as 1, and one
        // above 3 counts as 3.
        const auto rarity = std::clamp<std::int64_t>(row.numberAt("BasicGrade"), 1, std::size(kLotsByRarity));
        if (!findArtifact(call.player, "ArtifactId", id)) lots.insert(lots.end(), kLotsByRarity[rarity - 1], id);
    }
    // Each lot is one entry in the vector, so an even draw over the entries gives the weighted
    // chance.
    return lots.empty() ? 0 : lots[draw(call, lots.size())];
}

/// Pays all rows that apply; refuses if there are none.
template <class Test>
bool payAll(Call& call, const std::string& table, Test applies)
{
    bool isPriced = false;
    for (const Json& row : contentRows(table)) {
        if (!applies(row)) continue;
        // A price can span several rows. The first one that can't be paid ends the whole purchase.
        if (!payRow(call, row)) return false;
        isPriced = true;
    }
    // No matching row means that the table ends before this step, for example when the slot to buy
    // is one past the last "ListNo".
    if (!isPriced) call.refuse(OverLimit);
    return isPriced;
}

bool payFor(Call& call, const std::string& table, std::string_view column, std::int64_t value)
{
    return payAll(call, table, [&](const Json& row) { return row.get(column).number() == value; });
}

Json artifactList(Call& call) { return Json::list(call.player.get("Artifacts").items()); }

const PlayerData artifacts(kArtifacts, artifactList);
const Route list("GET api/User/Artifacts/{player}", [](Call& call) { call.list = artifactList(call); });

const Route buySlot("POST api/User/Artifacts/BuyList/{player}", signedIn, [](Call& call) {
    // The price is that of the slot to be bought: a player with 3 slots pays the row with "ListNo"
    // 4.
    const std::int64_t slot = call.player.numberAt("ArtifactCount") + 1;
    if (!payFor(call, "tb_item_artifact_list_cost", "ListNo", slot)) return;
    call.player["ArtifactCount"] = slot;
    call.object = {{"ListNo", slot}};
});

const Route make("POST api/User/Artifacts/Select/{player}", signedIn, [](Call& call) {
    const std::int64_t id = drawArtifact(call);
    // Refused both when every artifact is owned already and when all bought slots are filled,
    // before anything is paid.
    if (id == 0 || ownedCount(call.player) >= call.player.numberAt("ArtifactCount")) return call.refuse(OverLimit);
    // Priced by the number owned before this one, so the first artifact uses the row with "Owned"
    // 0.
    if (!payFor(call, "tb_item_artifact_cost", "Owned", ownedCount(call.player))) return;
    call.object = addArtifact(call.player, id, 1, 1);
    call.list = Json::list();
    // Read after the payment, so the game gets the stones that are left.
    call.list.add({{"ItemStoneRelicId", kRelicStone}, {"Quantity", std::int64_t(owned(call.player, RelicStone, kRelicStone))}});
});

// The new artifact inherits the old one's grade and level.
const Route change("POST api/User/Artifacts/Change/{player}/{slot}", signedIn, [](Call& call) {
    // The draw leaves out all owned artifacts, including the one in this slot, so a change can't
    // return the same artifact.
    const std::int64_t id = drawArtifact(call);
    Json* artifact = findArtifact(call.player, "ListNo", call.number("slot"));
    if (!artifact) return call.refuse(NoMatch);
    if (id == 0) return call.refuse(kNothingToChangeTo);
    if (!payFor(call, "tb_item_artifact_change_cost", "Owned", ownedCount(call.player))) return;
    (*artifact)["ArtifactId"] = id;
    call.object = *artifact;
});

const Route buildUp("POST api/User/Artifacts/BuildUp/{player}/{artifact}/{levels}", signedIn, [](Call& call) {
    Json* artifact = findArtifact(call.player, "ArtifactId", call.number("artifact"));
    if (!artifact) return call.refuse(NoMatch);
    if (call.number("levels") != 1) return call.refuse(NoInput);
    const std::int64_t level = artifact->numberAt("BuildUp") + 1;
    // The row describes the level to reach within the present grade: from grade 2, level 4, it is
    // the one with "Grade" 2 and "BuildUp" 5.
    const auto applies = [&](const Json& row) { return row.get("Grade") == artifact->get("Grade") && row.numberAt("BuildUp") == level; };
    if (!payAll(call, "tb_item_artifact_buildup", applies)) return;
    (*artifact)["BuildUp"] = level;
    countGoal(call, ArtifactBuildUps, 1);
});

const Route gradeUp("POST api/User/Artifacts/Upgrade/{player}/{artifact}", signedIn, [](Call& call) {
    Json* artifact = findArtifact(call.player, "ArtifactId", call.number("artifact"));
    if (!artifact) return call.refuse(NoMatch);
    const std::int64_t grade = artifact->numberAt("Grade") + 1;
    const auto applies = [&](const Json& row) {
        // An artifact below the required level matches no row, so it is refused in the same way as
        // one at the highest grade.
        return row.numberAt("Grade") == grade && row.numberAt("ReqBuildUp") <= artifact->numberAt("BuildUp");
    };
    if (!payAll(call, "tb_item_artifact_upgrade", applies)) return;
    (*artifact)["Grade"] = grade;
    (*artifact)["BuildUp"] = 1;
    countGoal(call, ArtifactGradeUps, 1);
});

/// "set_artifact,ID,GRADE,LEVEL": a new one takes the next slot.
const StaffCommand setArtifact("set_artifact", {kArtifacts, kBasicResources}, [](Call& call, const Words& words) {
    const std::int64_t id = words.number(0);
    if (contentRow("tb_item_artifact", "Id", id).isNull()) return call.refuse(NoMatch);
    Json* artifact = findArtifact(call.player, "ArtifactId", id);
    if (!artifact) artifact = &addArtifact(call.player, id, 1, 1);
    (*artifact)["Grade"] = words.number(1, 1);
    (*artifact)["BuildUp"] = words.number(2, 1);
    if (ownedCount(call.player) > kSlots) return call.refuse(OverLimit);
    // Slots are only ever raised here: with 3 slots and 4 artifacts the count becomes 4, while 6
    // bought slots stay 6.
    call.player["ArtifactCount"] = std::max(call.player.numberAt("ArtifactCount"), ownedCount(call.player));
});

}  // namespace
}  // namespace server
