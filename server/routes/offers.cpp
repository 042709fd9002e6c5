#include "server/Offers.h"

#include "server/Content.h"
#include "server/Shop.h"
#include "server/Staff.h"

#include <algorithm>

/// Offers that pay over time: the hundred draws, login packs, growth funds and the chain of packs.
/// A purchase saves its time in the player's "LoginPacks" or "Funds", by type, or its id in "ChainPack".
namespace server {
namespace {

// The hundred draws. At each of these zones, the player draws up to three boxes of heroes and keeps one.

struct HundredDraw {
    int id;
    int zone;
};
constexpr HundredDraw kHundredDraws[] = {{1, 1}, {2, 15}, {3, 20}, {4, 25}, {5, 30}, {6, 40}, {7, 50}, {8, 65}, {9, 80}, {10, 100}};
constexpr std::size_t kBoxes = 3, kHeroesInABox = 10;

/// The pool contains common heroes several times, so that about one card in twenty is rare.
std::vector<const Json*> heroPool()
{
    std::vector<const Json*> pool;
    for (const Json& hero : contentRows("tb_hero")) {
        const std::int64_t grade = hero.numberAt("BasicGrade");
        pool.insert(pool.end(), grade <= 3 ? 12 : grade == 4 ? 8 : 1, &hero);
    }
    return pool;
}

Json drawState(const Json& player, const HundredDraw& offer)
{
    const Json& state = player.get("HundredDraws").get(offer.id);
    return {{"Id", offer.id},
            {"DrawIndex", state.numberAt("Kept")},
            {"DrawList", listOf(state.get("Boxes").members(), [](const auto& box) { return box.second; })}};
}

/// The offer that the request names, if it is available to the player.
const HundredDraw* openDraw(Call& call)
{
    const HundredDraw* offer = rowById(call, kHundredDraws, call.body.get("Id"));
    if (offer && offer->zone > highestZone(call.player)) call.refuse(NotFinished);
    if (offer && call.player.get("HundredDraws").get(offer->id).numberAt("Kept") != 0) call.refuse(AlreadyUsed);
    return call.code == 0 ? offer : nullptr;
}

const PlayerData drawGoals(10206, [](Call&) {
    return listOf(kHundredDraws, [](const HundredDraw& offer) {
        return Json{{"Id", offer.id}, {"GoalType", StagesCleared}, {"GoalQuantity", offer.zone}};
    });
});
const PlayerData draws(11091, [](Call& call) {
    Json touched = Json::list();  // the game shows every offer that has a record
    for (const HundredDraw& offer : kHundredDraws) {
        if (!call.player.get("HundredDraws").get(offer.id).isNull()) touched.add(drawState(call.player, offer));
    }
    return touched;
});

const Command drawBox(11092, signedIn, [](Call& call) {
    const HundredDraw* offer = openDraw(call);
    if (!offer) return;
    const std::int64_t index = call.body.numberAt("Index");
    const auto heroes = heroPool();
    if (index < 1 || index > std::int64_t(kBoxes) || heroes.empty()) return call.refuse(NoMatch);
    if (!call.player.get("HundredDraws").get(offer->id).get("Boxes").get(index).isNull()) return call.refuse(AlreadyUsed);

    Json ids;
    const Json* best = nullptr;
    while (ids.items().size() < kHeroesInABox) {
        const Json& hero = *heroes[draw(call, heroes.size())];
        if (!best || hero.numberAt("BasicGrade") > best->numberAt("BasicGrade")) best = &hero;
        ids.add(hero.get("Id"));
    }
    call.player["HundredDraws"][offer->id]["Boxes"][index] = {{"Index", index}, {"ShowHeroId", best->get("Id")}, {"HeroIdList", ids}};
    call.reply(11092, {{"List", Json::list({drawState(call.player, *offer)})}});
});

const Command keepBox(11093, signedIn, [](Call& call) {
    const HundredDraw* offer = openDraw(call);
    if (!offer) return;
    Json& state = call.player["HundredDraws"][offer->id];
    const Json& box = state.get("Boxes").get(call.body.numberAt("Index"));
    if (box.isNull()) return call.refuse(NotFinished);
    state["Kept"] = box.get("Index");
    const Json rewards = listOf(box.get("HeroIdList").items(), [](const Json& id) { return reward(Hero, id.number(), 1); });
    for (const Json& hero : rewards.items()) grant(call.player, hero);
    call.reply(11093, {{"List", Json::list({drawState(call.player, *offer)})}, {"Reward", rewards}});
});

// Login packs: one reward a day from the moment of the purchase.

struct LoginPack {
    int id;  // also its type
    int shopId;
    int days;
    Prize daily;
    Prize extra;  // doubled on the first and the last day

    std::vector<Prize> prizes(std::int64_t day) const
    {
        return {daily, {extra.category, extra.item, extra.quantity * (day == 1 || day == days ? 2 : 1)}};
    }
};
constexpr int kHeroTicket = 33310101;
constexpr LoginPack kLoginPacks[] = {
    {1, 30100001, 3, {Ruby, 30100003, 200}, {Ticket, kHeroTicket, 2}},
    {2, 30100002, 7, {Ruby, 30100003, 400}, {Ticket, kHeroTicket, 3}},
    {3, 30100003, 7, {DungeonKey, 30100004, 20}, {LevelStone, 30100005, 100}},
    {4, 30100004, 7, {Ruby, 30100003, 700}, {Ticket, kHeroTicket, 6}},
};

Json triples(const std::vector<Prize>& prizes)
{
    return listOf(prizes, [](const Prize& prize) { return prize.triples().items().front(); });
}

int dayId(const LoginPack& pack, std::int64_t day) { return pack.id * 100 + int(day); }

const PlayerData loginPackDays(10134, [](Call&) {
    Json list = Json::list();
    for (const LoginPack& pack : kLoginPacks) {
        for (int day = 1; day <= pack.days; ++day)
            list.add({{"Type", pack.id}, {"Id", dayId(pack, day)}, {"Day", day}, {"Reward", triples(pack.prizes(day))}});
    }
    return list;
});

const Command loginPacks(11001, signedIn, [](Call& call) {
    Json list = Json::list();
    for (const LoginPack& pack : kLoginPacks) {
        const Json& bought = call.player.get("LoginPacks").get(pack.id);
        if (bought.isNull()) continue;
        int claimed = 0;
        for (int day = 1; day <= pack.days; ++day) claimed |= int(isDone(call.player, "LoginPacks", dayId(pack, day))) << day;
        list.add({{"Id", pack.id}, {"UserId", call.playerId}, {"Type", pack.id}, {"RewardState", claimed}, {"ActivateTimestamp", bought}});
    }
    call.reply(11001, {{"List", list}});
});

const Command claimDay(11002, signedIn, [](Call& call) {
    const LoginPack* pack = rowById(call, kLoginPacks, call.body.get("Id"));
    const std::int64_t day = call.body.numberAt("Day");
    if (!pack || day < 1 || day > pack->days) return call.refuse(NoMatch);
    const Json& bought = call.player.get("LoginPacks").get(pack->id);
    if (bought.isNull() || call.now() < bought.number() + (day - 1) * kDay) return call.refuse(NotFinished);
    if (!finishOnce(call, "LoginPacks", dayId(*pack, day))) return;
    Json rewards = Json::list();
    for (const Prize& prize : pack->prizes(day)) {
        const Json entries = award(call, prize.entry());
        for (const Json& entry : entries.items()) rewards.add(entry);
    }
    call.reply(11002, {{"Reward", rewards}});
});

// Growth funds. Once bought, they pay when the player reaches certain zones.

struct FundTask {
    int id;
    int fund;
    int zone;
    Prize prize;
};
constexpr int kFundProducts = 30120000;  // plus the fund's type
constexpr FundTask kFundTasks[] = {
    {1, 1, 10, {Ruby, 30100003, 1000}},    {2, 1, 20, {Ticket, kHeroTicket, 10}},     {3, 1, 30, {Ruby, 30100003, 1500}},
    {4, 1, 40, {Ticket, kHeroTicket, 10}}, {5, 1, 50, {Ruby, 30100003, 2000}},        {6, 1, 75, {Ticket, kHeroTicket, 20}},
    {7, 1, 100, {Ruby, 30100003, 4000}},   {11, 2, 10, {Stone, 30410201, 200}},       {12, 2, 25, {LevelStone, 30100005, 1000}},
    {13, 2, 40, {Stone, 30410301, 300}},   {14, 2, 60, {LevelStone, 30100005, 3000}}, {15, 2, 100, {Stone, 30410301, 1000}},
};

const PlayerData fundTasks(10136, [](Call&) {
    return listOf(kFundTasks, [](const FundTask& task) {
        return Json{{"Id", task.id},
                    {"Type", task.fund},
                    {"Sort", task.id},
                    {"GoalType", StagesCleared},
                    {"GoalQuantity", task.zone},
                    {"Reward", task.prize.triples()}};
    });
});

const Command funds(11004, signedIn, [](Call& call) {
    const Json list = listOf(call.player.get("Funds").members(), [&](const auto& bought) {
        return Json{
            {"Type", std::stoll(bought.first)}, {"Id", std::stoll(bought.first)}, {"Task", doneIds(call.player, "Fund" + bought.first)}};
    });
    call.reply(11004, {{"List", list}});
});

const Command claimFundTask(11005, signedIn, [](Call& call) {
    const FundTask* task = rowById(call, kFundTasks, call.body.get("TaskId"));
    if (!task || task->fund != call.body.numberAt("Id")) return call.refuse(NoMatch);
    if (call.player.get("Funds").get(task->fund).isNull() || task->zone > highestZone(call.player)) return call.refuse(NotFinished);
    if (finishOnce(call, "Fund" + std::to_string(task->fund), task->id)) call.reply(11005, {{"Reward", award(call, task->prize.entry())}});
});

// The chain. Each pack is on sale once the one before it has been bought.

struct ChainPack {
    int id;
    int shopId;
};
constexpr ChainPack kChain[] = {{1, 30110001}, {2, 30110002}, {3, 30110003}, {4, 30110004}, {5, 30110005}};

/// The goods that the shop gives for it.
Json goodsOf(const ChainPack& pack)
{
    Json goods = Json::list();
    const Json& package = productRow(pack.shopId).get("PackageGrouping");
    for (const Json& item : contentRows("tb_package_group")) {
        if (item.get("GroupingId") == package)
            goods.add(Json::list({item.get("ItemCategory"), item.get("PackageItemId"), item.get("Quantity")}));
    }
    return goods;
}

const PlayerData chainPacks(10135, [](Call&) {
    return listOf(kChain, [](const ChainPack& pack) {
        return Json{{"Type", 1},       {"Id", pack.id},           {"ShopId", pack.shopId},
                    {"Sort", pack.id}, {"BuyLimit", pack.id - 1}, {"Reward", goodsOf(pack)}};
    });
});

const Command chain(11003, signedIn,
                    [](Call& call) { call.reply(11003, {{"List", Json::list({Json{{"GiftId", call.player.numberAt("ChainPack")}}})}}); });

template <class Row, std::size_t N>
const Row* soldAs(const Row (&rows)[N], std::int64_t shopId)
{
    const Row* row = std::ranges::find(rows, shopId, &Row::shopId);
    return row == std::end(rows) ? nullptr : row;
}

std::int64_t fundSoldAs(std::int64_t shopId)
{
    const std::int64_t type = shopId - kFundProducts;
    return std::ranges::count(kFundTasks, type, &FundTask::fund) > 0 ? type : 0;
}

/// set_offer,PRODUCT,HOURS since it was bought
const StaffCommand setOffer("set_offer", {}, [](Call& call, const Words& words) {
    noteOfferBought(call, words.number(0));
    if (const auto* pack = soldAs(kLoginPacks, words.number(0))) call.player["LoginPacks"][pack->id] = call.now() - words.number(1) * kHour;
});

}  // namespace

bool isOfferPaying(const Json& player, std::int64_t shopId)
{
    if (const auto* pack = soldAs(kLoginPacks, shopId)) return !player.get("LoginPacks").get(pack->id).isNull();
    return !player.get("Funds").get(fundSoldAs(shopId)).isNull();
}

bool isOfferOnSale(const Json& player, std::int64_t shopId)
{
    if (const auto* pack = soldAs(kChain, shopId)) return player.numberAt("ChainPack") == pack->id - 1;
    return !isOfferPaying(player, shopId);
}

void noteOfferBought(Call& call, std::int64_t shopId)
{
    if (!isOfferOnSale(call.player, shopId)) return;
    if (const auto* pack = soldAs(kLoginPacks, shopId)) call.player["LoginPacks"][pack->id] = call.now();
    if (const auto* pack = soldAs(kChain, shopId)) call.player["ChainPack"] = pack->id;
    if (const std::int64_t fund = fundSoldAs(shopId)) call.player["Funds"][fund] = call.now();
}

}  // namespace server
