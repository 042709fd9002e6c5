#include "server/Content.h"
#include "server/Staff.h"

#include <algorithm>
#include <array>

/// Items that are only counted.
namespace server {
namespace {

/// Owned amounts of one category. `idName` is the name that the game's table reads.
Json amounts(const Json& player, int category, const char* idName)
{
    return listOf(ownedItems(player, category).members(), [&](const auto& each) {
        return Json{{idName, std::stoll(each.first)}, {"Quantity", Json(each.second.real()).number()}};
    });
}

Json stoneList(Call& call) { return amounts(call.player, Stone, "ItemStoneId"); }
Json relicStoneList(Call& call) { return amounts(call.player, RelicStone, "ItemStoneRelicId"); }
Json ticketList(Call& call) { return amounts(call.player, Ticket, "ItemTicketId"); }
Json goodsList(Call& call) { return amounts(call.player, Goods, "ItemGoodsId"); }

const Route syncBasics("GET api/User/Infos/{player}", signedIn, [](Call& call) { call.object = basicResources(call); });
const Route syncStones("GET api/User/ItemStones/{player}", [](Call& call) {
    // The game takes an empty list for a failure, so a player without stones gets none.
    if (!ownedItems(call.player, Stone).members().empty()) call.list = stoneList(call);
});
const Route syncRelicStones("GET api/User/ItemStoneRelics/{player}", [](Call& call) { call.list = relicStoneList(call); });
const Route syncTickets("GET api/User/ItemTickets/{player}", [](Call& call) { call.list = ticketList(call); });
const Route syncGoods("GET api/User/itemgoods/{player}", [](Call& call) { call.list = goodsList(call); });

const PlayerData basics(10079, [](Call& call) { return Json::list({basicResources(call)}); });
const PlayerData stones(10031, stoneList);
const PlayerData relicStones(10032, relicStoneList);
const PlayerData tickets(10033, ticketList);
const PlayerData goods(10034, goodsList);
const PlayerData heroStones(10074, [](Call& call) { return amounts(call.player, HeroStone, "HeroStoneId"); });
const PlayerData packages(10075, [](Call& call) { return amounts(call.player, Package, "ItemPackageId"); });
const PlayerData items(10076, [](Call& call) { return amounts(call.player, Item, "ItemId"); });

double goldOfBag(const Json& player)
{
    const Json& zone = contentRow("tb_zone_new_last", "Zone", highestZone(player));
    const auto& zones = contentRows("tb_zone_new_last");
    return (zone.isNull() && !zones.empty() ? zones.back() : zone).get("BagGold").real();
}

/// Opens bags of gold, whose content depends on the player's zone, and packages, which contain rubies.
const Command useItem(12003, signedIn, [](Call& call) {
    constexpr double kRubiesPerPackage = 20;
    const int category = int(call.body.numberAt("ItemCategory"));
    const std::int64_t item = call.body.numberAt("ItemId");
    const double count = double(call.body.numberAt("Quantity"));
    if ((category != Item && category != Package) || count < 1) return call.refuse(NoInput);
    if (!pay(call, category, item, count)) return;
    const Json content = category == Item ? reward(Gold, 0, count * goldOfBag(call.player)) : reward(Ruby, 0, count * kRubiesPerPackage);
    call.reply(12003, {{"Reward", award(call, content)}, {"Cost", Json::list({reward(category, item, count)})}});
});

/// set_item,ID,QUANTITY: for stones, goods, tickets, packages and bags of gold.
const StaffCommand setItem("set_item", {10031, 10032, 10033, 10034, 10075, 10076}, [](Call& call, const Words& words) {
    const int category = int(contentRow("vw_item", "Id", words.number(0)).numberAt("ItemCategory"));
    const bool isCounted = std::ranges::count(std::array{Stone, RelicStone, Ticket, Goods, Package, Item}, category) > 0;
    if (!isCounted || words.number(1, -1) < 0) return call.refuse(NoInput);
    setOwned(call.player, category, words.number(0), double(words.number(1)));
});

}  // namespace
}  // namespace server
