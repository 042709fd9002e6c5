/*
 * Runs the blacksmith, where both routes lead to `craft` with a count of one or more. It checks
 * the request, takes the price for the whole count, gives that many random pieces and then adds
 * the experience, which may raise the level. The level read at the start decides the price, the
 * odds and the experience for the whole batch, and a level gained on the way counts from the next
 * request.
 */
#include "server/Content.h"
#include "server/Staff.h"

#include <algorithm>

/// The blacksmith: random equipment, for stones, rubies or tickets.
namespace server {
namespace {

constexpr int kEquipmentCraft = 1;
constexpr int kMostAtOnce = 10;
constexpr const char* kTiers[] = {"Level1", "Level2", "Level3", "Level4"};

Json record(const Json& player)
{
    const Json& craft = player.get("Craft");
    // A player without a saved level starts at level 1.
    const std::int64_t level = knownLevel("tb_craft_level", "Level", std::max<std::int64_t>(craft.numberAt("Level"), 1));
    return {{"CraftType", kEquipmentCraft}, {"Level", level}, {"Exp", craft.numberAt("Exp")}};
}

/// Takes tickets, one separate cost or all shared costs of the level, whichever the item belongs to.
bool payCrafts(Call& call, std::int64_t level, std::int64_t item, std::int64_t count)
{
    // Tickets are checked first and cost one for each piece, whatever the level.
    if (item == contentRow("tb_craft_ticket", "Id", kEquipmentCraft).numberAt("TicketItemId"))
        return pay(call, Ticket, item, double(count));

    std::vector<const Json*> shared, price;
    for (const Json& cost : contentRows("tb_craft_cost")) {
        if (cost.numberAt("Level") != level) continue;
        if (cost.numberAt("SeperateType") == 0) shared.push_back(&cost);
        if (cost.numberAt("ItemId") == item) price = {&cost};
    }
    if (price.empty()) {
        call.refuse(NoMatch);
        return false;
    }
    // Naming any one of the shared costs charges all of them. If stones and gold are both shared,
    // choosing either takes both, while a separate cost is taken alone.
    if (price.front()->numberAt("SeperateType") == 0) price = shared;
    return std::ranges::all_of(price, [&](const Json* cost) {
        return pay(call, int(cost->numberAt("ItemCategory")), cost->numberAt("ItemId"), cost->get("Quantity").real() * double(count));
    });
}

// Takes the tiers' rates off a number below 10000 until it turns negative. With rates of 6000,
// 3000, 900 and 100, a draw of 9500 leaves 3500, then 500, then -400, so the third tier's grade is
// given.
std::int64_t drawGrade(Call& call, const Json& level)
{
    auto luck = std::int64_t(draw(call, 10000));
    for (const std::string tier : kTiers) {
        luck -= level.get(tier + "Rate").number();
        if (luck < 0) return level.get(tier + "Grade").number();
    }
    // Reached only if the rates add up to less than 10000. The remainder then goes to the first
    // tier.
    return level.numberAt("Level1Grade");
}

void givePiece(Call& call, std::int64_t grade)
{
    std::vector<std::int64_t> kinds;
    for (const Json& kind : contentRows("tb_item_equipment")) {
        // Every kind of the grade is entered once, so all are equally likely.
        if (kind.numberAt("BasicGrade") == grade) kinds.push_back(kind.numberAt("Id"));
    }
    if (kinds.empty()) return call.refuse(NoMatch);
    give(call, reward(Equipment, kinds[draw(call, kinds.size())], 1));
}

/// At the highest level, the bar fills and stays full.
void setProgress(Json& player, std::int64_t level, std::int64_t exp)
{
    // Captures the level by reference, so the result follows each step of the loop below.
    const auto needed = [&level] { return contentRow("tb_craft_upgrade", "Level", level).numberAt("MaxExp"); };
    // The old level's need is subtracted before the level rises. With needs of 100 and 200, 250
    // experience at level 1 becomes level 2 with 150.
    for (; exp >= needed() && !contentRow("tb_craft_level", "Level", level + 1).isNull(); ++level) exp -= needed();
    player["Craft"] = {{"Level", level}, {"Exp", std::min(exp, needed())}};
}

void craft(Call& call, std::int64_t count)
{
    // The count can come straight from the path, so it is held between 1 and 10 before it
    // multiplies prices and rewards.
    if (call.number("type") != kEquipmentCraft || count < 1 || count > kMostAtOnce) return call.refuse(NoInput);
    const Json before = record(call.player);
    const std::int64_t level = before.numberAt("Level");
    if (!payCrafts(call, level, call.number("item"), count)) return;

    const Json& row = contentRow("tb_craft_level", "Level", level);
    for (std::int64_t made = 0; made < count; ++made) givePiece(call, drawGrade(call, row));
    // Experience is added in one sum: 80 in the bar and 10 pieces worth 5 each make 130, which
    // setProgress then splits into levels.
    setProgress(call.player, level, before.numberAt("Exp") + count * row.numberAt("Exp"));
    countGoal(call, ItemsCrafted, count);
    call.object = record(call.player);
}

const PlayerData progress(10078, [](Call& call) { return record(call.player); });
const Route craftOne("POST api/User/ShopBoxesCraft/Select/{player}/{type}/{way}/{item}", signedIn, [](Call& call) { craft(call, 1); });
const Route craftMany("POST api/User/ShopBoxesCraft/Group/{player}/{type}/{way}/{item}/{count}", signedIn,
                      [](Call& call) { craft(call, call.number("count")); });

/// set_craft,LEVEL[,EXP]
const StaffCommand setCraft("set_craft", {10078}, [](Call& call, const Words& words) {
    if (contentRow("tb_craft_level", "Level", words.number(0)).isNull() || words.number(1) < 0) return call.refuse(NoInput);
    // Experience beyond the bar carries over, so the player can end up above the level given.
    setProgress(call.player, words.number(0), words.number(1));
});

}  // namespace
}  // namespace server
