/*
 * Sells draws from the summon boxes and remembers, for each player and box, how many draws were
 * made. The routes check that the product belongs to their type of box and then hand `sell` a
 * function that makes one draw. `sell` takes the price, gives the rewards one by one, stores the
 * new count and answers with the state of the box. That running count decides which hero draws are
 * bonus draws, so it has to go on from one purchase to the next.
 */
#include "server/Content.h"
#include "server/Shop.h"
#include "server/Staff.h"

/// Summon boxes. Heroes are drawn with the rates that the game shows. Only the draw that fills the bonus bar is certain to give a rare one.
namespace server {
namespace {

enum BoxType : int { ItemBox = 1, HeroBox = 2, PickUpBox = 3, HighGradeBox = 4, MileageBox = 5 };
constexpr int kPaidWithTickets = 2;
// The full scale of the rate columns in a pick-up draw, where a rate of 2500 is 2.5 percent.
constexpr std::int64_t kAllRates = 100000;

using Lots = std::vector<std::pair<const Json*, std::int64_t>>;  ///< rows and their weights

// Weights are subtracted from a random number until it falls below zero. With weights 5, 3 and 2
// and a draw of 6, the first row leaves 1 and the second leaves -2, so the second row wins. A row
// with weight 0 can't win, and without any weight the result is the empty row, which is static so
// that the reference stays valid.
const Json& drawFrom(Call& call, const Lots& lots)
{
    static const Json kNothing;
    std::int64_t total = 0;
    for (const auto& lot : lots) total += lot.second;
    std::int64_t left = total > 0 ? std::int64_t(draw(call, std::size_t(total))) : 0;
    for (const auto& [row, weight] : lots) {
        if ((left -= weight) < 0) return *row;
    }
    return kNothing;
}

// Pick-ups: the rows of tb_shop_box_pickup take turns.

const Json& pickUp(const Call& call, int turnsOn = 0)
{
    static const Json kNone;
    const auto& rows = contentRows("tb_shop_box_pickup");
    if (rows.empty()) return kNone;
    // The first row's "ResetType" sets the length of a turn for all rows. With 3 rows, period 20
    // gives index 2, and one turn on gives 21 % 3 = 0, the first row again.
    return rows[std::size_t(periodOf(rows.front().numberAt("ResetType"), call.now()) + turnsOn) % rows.size()];
}

const Route pickUps("GET api/Resource/ShopBoxHerogroups", [](Call& call) {
    call.list = Json::list();
    if (pickUp(call).isNull()) return;
    // The list has a single entry, the current row, which is extended with the hero of the next
    // turn.
    Json& entry = call.list.add(pickUp(call));
    entry["NextHeroId"] = pickUp(call, 1).get("HeroId");
    entry["TimeUpdate"] = timeText(call.now());
});

/// A featured hero gets the rate that the others leave.
std::int64_t drawHero(Call& call, std::string_view column, std::int64_t featured = 0)
{
    Lots lots;
    std::int64_t left = kAllRates;
    for (const Json& row : contentRows("tb_shop_box_rate")) {
        // emplace_back returns the new pair, so the same weight that enters the lots is taken off
        // `left`. If the other heroes add up to 97000, the featured one gets 3000, whatever its
        // own row says in this column.
        if (row.numberAt("HeroId") != featured) left -= lots.emplace_back(&row, row.get(column).number()).second;
    }
    if (featured != 0) lots.emplace_back(&contentRow("tb_shop_box_rate", "HeroId", featured), left);
    return drawFrom(call, lots).numberAt("HeroId");
}

// The player's draws, by box.

std::int64_t drawCount(const Call& call, std::int64_t boxId) { return call.player.get("Boxes").get(boxId).numberAt("Count"); }
void setDrawCount(Call& call, std::int64_t boxId, std::int64_t count) { call.player["Boxes"][boxId]["Count"] = count; }

Json boxState(const Call& call, std::int64_t boxId)
{
    const std::string lastAd = timeText(call.player.get("Boxes").get(boxId).numberAt("AdTime"));
    return {{"BoxId", boxId}, {"BuyCount", drawCount(call, boxId)}, {"TimeUpdate", timeText(call.now())}, {"AdvertiseUpdate", lastAd}};
}

const ShopList products(10120, "GET api/Resource/ShopBoxes", [](Call&) { return offersOf("tb_shop_box_product"); });
const ShopList rates(10121, "GET api/Resource/ShopBoxDetails", [](Call&) { return offersOf("tb_shop_box_rate"); });
const ShopList counts(10049, "GET api/User/ShopBoxes/{player}", [](Call& call) {
    // Goes through the content table and not the player's "Boxes", so boxes that the player has
    // never drawn from are listed too.
    return listOf(contentRows("tb_shop_box"), [&](const Json& box) { return boxState(call, box.numberAt("Id")); });
});

bool payForDraws(Call& call, const Json& product)
{
    if (call.number("payType") == kPaidWithTickets) {
        // Tickets belong to a type of box, not to a single box, and each draw of the product costs
        // one.
        const Json& ticket = contentRow("tb_shop_box_ticket", "ShopBoxType", product.numberAt("BoxType"));
        return pay(call, Ticket, ticket.numberAt("TicketItemId"), product.get("BuyQuantity").real());
    }
    if (product.numberAt("PriceCategory") == AdPass) {
        // Kept so that boxState can tell the game when the last ad for this box was used.
        call.player["Boxes"][product.numberAt("BoxId")]["AdTime"] = call.now();
        countGoal(call, HeroesDrawn, 1);  // in addition to the drawn heroes, as in the game
    }
    return payPrice(call, product);
}

/// Takes the price and gives what `drawOne` returns for each draw. The numbers continue from the player's earlier draws from this box.
void sell(Call& call, const Json& product, const std::function<Json(std::int64_t number)>& drawOne)
{
    // Nothing is given or counted unless the payment succeeds.
    if (!payForDraws(call, product)) return;
    const std::int64_t boxId = product.numberAt("BoxId");
    // After 8 earlier draws, a product of 10 covers the numbers 9 to 18. With a bonus at every
    // tenth draw, number 10 is the bonus.
    const std::int64_t before = drawCount(call, boxId), after = before + product.numberAt("BuyQuantity");
    for (std::int64_t number = before + 1; number <= after; ++number) give(call, drawOne(number));
    setDrawCount(call, boxId, after);
    call.object = boxState(call, boxId);
}

Handler heroDraws(BoxType type)
{
    // The type is captured by value because the handler is kept by its route and runs long after
    // heroDraws has returned.
    return [type](Call& call) {
        const Json& product = contentRow("tb_shop_box_product", "Id", call.number("id"));
        if (product.numberAt("BoxType") != type) return call.refuse(NoMatch);
        const std::int64_t bonusEvery = product.numberAt("MaxBonusCount");
        const std::int64_t featured = pickUp(call).numberAt("HeroId");

        sell(call, product, [&](std::int64_t number) {
            // The first test also protects the remainder from a division by zero for products
            // without a bonus bar.
            const bool isBonus = bonusEvery > 0 && number % bonusEvery == 0;
            // A bonus draw in a pick-up box skips the lots and gives the featured hero itself. The
            // other draws can still hit that hero by its rate.
            if (type == PickUpBox) return reward(Hero, isBonus ? featured : drawHero(call, "Box2Rate", featured), 1);
            // The high-grade box uses for every draw the rates that a normal hero box has only for
            // its bonus.
            return reward(Hero, drawHero(call, isBonus || type == HighGradeBox ? "Box3Rate" : "Box1Rate"), 1);
        });
        if (type != HighGradeBox) countGoal(call, HeroesDrawn, product.numberAt("BuyQuantity"));
    };
}

const Route heroes("POST api/User/ShopBoxHeroes/Select/{player}/{payType}/{id}", signedIn, heroDraws(HeroBox));
const Route featuredHeroes("POST api/User/ShopBoxHeroes/Group/Select/{player}/{payType}/{id}", signedIn, heroDraws(PickUpBox));
const Route rareHeroes("POST api/User/ShopBoxHeroes/HighGrade/Select/{player}/{payType}/{id}", signedIn, heroDraws(HighGradeBox));

/// Draws one row of the box's package, by "Rate".
const Route items("POST api/User/ShopBoxes/Select/{player}/{id}/{byAd}", signedIn, [](Call& call) {
    const Json& product = contentRow("tb_shop_box_product", "Id", call.number("id"));
    if (const std::int64_t type = product.numberAt("BoxType"); type != ItemBox && type != MileageBox) return call.refuse(NoMatch);
    const std::int64_t after = drawCount(call, product.numberAt("BoxId")) + product.numberAt("BuyQuantity");
    // The limit is on all draws from this box so far. With a limit of 5 and 3 draws made, a
    // product of 2 passes and one of 3 is refused before it is paid.
    if (product.numberAt("MaxBonusGroupingId") == 0 && after > product.numberAt("BuyLimit")) return call.refuse(OverLimit);

    Lots lots;
    for (const Json& item : contentRows("tb_package_group")) {
        if (item.get("GroupingId") == product.get("GroupingId")) lots.emplace_back(&item, item.numberAt("Rate"));
    }
    // The draw number is ignored, as items have no bonus draw. The lots stay the same during the
    // sale, so one item can come up several times.
    sell(call, product, [&](std::int64_t) {
        const Json& item = drawFrom(call, lots);
        return rewardOfRow(item, "PackageItemId");
    });
});

/// set_draws,BOX,COUNT
const StaffCommand setDraws("set_draws", {10049}, [](Call& call, const Words& words) {
    if (contentRow("tb_shop_box", "Id", words.number(0)).isNull()) return call.refuse(NoMatch);
    // The next draw gets the number after this one: a count of 9 makes it number 10.
    setDrawCount(call, words.number(0), words.number(1));
});

}  // namespace
}  // namespace server
