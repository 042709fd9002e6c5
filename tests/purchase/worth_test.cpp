/*
 * Works out what goods are worth in rubies from the shop's own offers, and measures packs against
 * that. The fixture's constructor fills a price map from the content tables. After that, sum()
 * turns a list of goods into rubies, and told() gets the packs as the server lists them for a
 * player. Two tests compare the worth of packs with their prices, while the last walks through the
 * game and expects a reason instead of a purchase.
 */
#include "artifact/ArtifactDB.h"
#include "purchase/packs/FirstChargeRewardController.h"
#include "server/Content.h"
#include "server/Shop.h"
#include "tests/PlayerTest.h"

using namespace server;

namespace {

/// The value of packs in rubies, at the shop's own prices.
class Worth : public EngineTest {
public:
    /// Most things are also sold separately. Things that are only sold in a bundle are worth the rest of its price.
    Worth()
    {
        // Offers with a single item come first, so that the pass over bundles can subtract the
        // parts whose price is already known.
        for (const bool isBundle : {false, true}) {
            for (const Json& offer : contentRows("tb_shop_special")) {
                const Json goods = goodsOf(offer);
                if (offer.numberAt("PriceCategory") != Ruby || (goods.items().size() > 1) != isBundle) continue;
                const Json* unknown = nullptr;
                for (const Json& item : goods.items()) {
                    if (!prices_.contains(idOf(item))) unknown = &item;
                }
                // A bundle for 500 with known parts worth 300 and 4 of an unknown item makes that
                // item worth (500 - 300) / 4 = 50. The first price found stays, because a priced
                // item is no longer unknown.
                if (unknown) prices_[idOf(*unknown)] = (offer.get("Price").real() - sum(goods)) / unknown->items()[2].real();
            }
        }
    }

    static Json goodsOf(const Json& offer)
    {
        Json goods = Json::list();
        for (const Json& item : contentRows("tb_package_group")) {
            if (item.get("GroupingId") == offer.get("PackageGrouping"))
                goods.add(Json::list({item.get("ItemCategory"), item.get("PackageItemId"), item.get("Quantity")}));
        }
        return goods;
    }

    double sum(const Json& goods) const
    {
        double rubies = 0;
        for (const Json& item : goods.items()) {
            // An item without a price adds nothing. The constructor relies on this: the sum it
            // subtracts leaves out the unknown item.
            const auto price = prices_.find(idOf(item));
            if (price != prices_.end()) rubies += price->second * item.items()[2].real();
        }
        return rubies;
    }

    std::vector<Json> told(int command)
    {
        Call call{server_, 1001, server_.player(1001), {}, true, "", {}};
        tell(call, command);
        return call.list.items().at(0).items().at(1).get("List").items();
    }

private:
    static std::int64_t idOf(const Json& item) { return item.items()[1].number(); }

    Server server_{"", [] { return kStartTime; }};
    // This item has its price from the start, so no offer sets it.
    std::map<std::int64_t, double> prices_ = {{30100003, 1}};
};

TEST_F(Worth, EachPackOfTheChainIsABetterDealThanThePreviousOne)
{
    double best = 0;
    for (const Json& pack : told(10135)) {
        const double forItsMoney = sum(pack.get("Reward")) / productRow(pack.numberAt("ShopId")).get("Price").real();
        EXPECT_GT(forItsMoney, best) << pack.text();
        best = forItsMoney;
    }
}

TEST_F(Worth, ALoginPackForMoreMoneyBringsMore)
{
    std::map<double, double> packs;  // by price
    for (const LoginPack& pack : kLoginPacks) {
        const Json& product = productRow(pack.shopId);
        if (product.numberAt("PriceCategory") != kRealMoney) continue;
        // The reference stays valid while the day rewards are added to the worth of the product
        // itself.
        double& rubies = packs[product.get("Price").real()] = sum(goodsOf(product));
        for (const Json& day : told(10134)) {
            if (day.numberAt("Type") == pack.type) rubies += sum(day.get("Reward"));
        }
    }
    // Two packs with the same price would share one entry, which this count reveals.
    ASSERT_EQ(packs.size(), 3u);
    double least = 0;
    for (const auto& [price, rubies] : packs) {
        // After a pack worth 1000, the next dearer one must bring more than 1500. The first only
        // has to be worth something.
        EXPECT_GT(rubies, 1.5 * least) << price;
        least = rubies;
    }
}

using Useless = PlayerTest;

TEST_F(Useless, ThingsAreNotSoldAndTheButtonSaysWhy)
{
    const Json& lastLevel = contentRows("tb_item_artifact_buildup").back();
    std::string allAtTop = "\nset_zone_num,100";
    for (int row = 1; row <= 10; ++row) allAtTop += engine::format(";set_passives,%d,1000000", row);
    for (int artifact = 1; artifact <= DB::ArtifactDB::kSlots; ++artifact)
        allAtTop +=
            engine::format(";set_artifact,%d,%d,%d", 30700000 + artifact, lastLevel.numberAt("Grade"), lastLevel.numberAt("BuildUp"));
    startAs("mid", allAtTop);

    walk("tap btn_menu_shop\ntap shop_menu_3\ntap shop_menu_4\ntap product_31200013\ntap btn_buy\nexpect \"All party buffs are\"");
    shot("useless_coins");
    walk("back\nwait no PopupShopDetail\ntap shop_menu_5\ntap product_31200103\ntap btn_buy\nexpect \"All artifacts are\"\ndismiss");
    walk("away 259200\ndismiss");  // Saturday: everybody has the gold buff
    walk("tap shop_menu_4\ntap product_31200022\ntap btn_buy\nexpect \"Running\"");
    shot("useless_gold");
    // The reasons must appear before anything is requested from the server.
    EXPECT_EQ(sent("Buys/Do"), 0);
}

}  // namespace
