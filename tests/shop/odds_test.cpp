// Compares the odds that players are told with the tables and the server that draw.
#include "app/Texts.h"
#include "server/Content.h"
#include "server/Player.h"
#include "server/Server.h"
#include "tests/InterfaceTest.h"

#include <cmath>
#include <regex>

using server::contentRow;
using server::contentRows;
using server::Json;

namespace {

using Numbers = std::vector<std::int64_t>;

class Odds : public InterfaceTest {
public:
    /// "1,000" is one number, however a language writes it.
    static Numbers numbersIn(const std::string& text)
    {
        static const std::regex kThousands("([0-9])(?:[., ]|\u00A0|\u202F)([0-9]{3})(?![0-9])"), kNumber("[0-9]+");
        const std::string plain = std::regex_replace(text, kThousands, "$1$2");
        Numbers numbers;
        for (std::sregex_iterator found(plain.begin(), plain.end(), kNumber), end; found != end; ++found)
            numbers.push_back(std::stoll(found->str()));
        return numbers;
    }

    /// In every language, the text has just these numbers.
    static void expectTold(const Numbers& numbers, const std::string& key, const char* table = "%s_descript.json")
    {
        for (int number = 0; number < LanguageManager::LanguageCount; ++number) {
            const auto language = LanguageManager::LanguageType(number);
            const auto told = FinderLocaleManager::getInstance()->getStringByLanguage(table, key, language);
            EXPECT_EQ(numbersIn(told), numbers) << LanguageManager::getInstance()->getStrLocale(language) << " " << key << ": " << told;
        }
    }
};

/// A player on a server that keeps everything in memory.
class Drawer {
public:
    Drawer()
    {
        post("api/User/Infos/Create/2/phone");
        key_ = post("api/User/Infos/Session/2/phone", R"({"sessionType":"null"})").get("ResponseList").items().at(1).string();
        post("api/User/Infos/Login/1001");
        player()["HighestZone"] = 100;
    }

    Json post(const std::string& path, const std::string& body = "{}")
    {
        return Json::parse(server_.answer({"POST", "/" + path + "?userKey=" + key_, body}).body);
    }
    Json& player() { return server_.player(1001); }

    /// Each thing must come as often as its lots say.
    static void expectDrawn(const std::map<std::int64_t, std::int64_t>& lots, const std::function<std::int64_t()>& drawOne)
    {
        constexpr int kDraws = 5000;
        double all = 0;
        for (const auto& [id, count] : lots) all += double(count);
        std::map<std::int64_t, int> drawn;
        for (int i = 0; i < kDraws; ++i) ++drawn[drawOne()];
        for (const auto& [id, count] : lots) {
            const double expected = kDraws * double(count) / all;
            EXPECT_NEAR(drawn[id], expected, 4 * std::sqrt(expected)) << id;
        }
    }

private:
    server::Server server_{"", [] { return EngineTest::kStartTime; }};
    std::string key_;
};

}  // namespace

TEST_F(Odds, OfCraftsAndChestsStandInTheirDescriptions)
{
    for (const Json& level : contentRows("tb_craft_level")) {
        Numbers told;
        for (const std::string tier : {"Level1", "Level2", "Level3", "Level4"}) {
            told.push_back(level.numberAt(tier + "Grade"));
            told.push_back(level.numberAt(tier + "Rate") / 100);
        }
        expectTold(told, level.get("DetailsText").string());
    }
    for (const Json& chest : contentRows("tb_shop_box_product")) {
        if (chest.numberAt("GroupingId") == 0) continue;
        Numbers told;
        std::int64_t all = 0;
        for (const Json& item : contentRows("tb_package_group")) {
            if (item.get("GroupingId") != chest.get("GroupingId")) continue;
            if (item.numberAt("Quantity") > 1) told.push_back(item.numberAt("Quantity"));
            told.push_back(item.numberAt("Rate"));
            all += item.numberAt("Rate");
        }
        EXPECT_EQ(all, 100);
        expectTold(told, contentRow("tb_shop_box", "Id", chest.numberAt("BoxId")).get("DetailsText").string() + "_01");
    }
}

TEST_F(Odds, OfADailyDungeonAreThoseOfHeroesThatItHas)
{
    for (const Json& level : contentRows("tb_dungeon_daily_level_new_last")) {
        const std::int64_t element = contentRow("tb_dungeon_daily_info", "Id", level.numberAt("DungeonId")).numberAt("ELType");
        const std::int64_t four = level.numberAt("Grade4Percent"), five = level.numberAt("Grade5Percent");
        const auto hasHeroes = [element](int stars) {
            return std::ranges::any_of(contentRows("tb_hero"), [&](const Json& hero) {
                return hero.numberAt("Hero") != 0 && hero.numberAt("BasicGrade") == stars &&
                       (element == 0 || hero.numberAt("ELType") == element);
            });
        };
        for (const auto& [stars, column, share] :
             {std::tuple{3, "TextRate6", 100 - four - five}, {4, "TextRate7", four}, {5, "TextRate8", five}}) {
            expectTold({share}, level.get(column).string());
            EXPECT_TRUE(share == 0 || hasHeroes(stars))
                << level.numberAt("Id") << ": others come in place of those with " << stars << " stars";
        }
        for (const int column : {1, 2, 3, 4})  // fire, water, nature, any
            expectTold({column == (element == 0 ? 4 : element) ? 100 : 0}, level.get("TextRate" + std::to_string(column)).string());
        expectTold({level.numberAt("HeroStones")}, level.get("TextAmount1").string());
        const std::int64_t levelStones = contentRow("tb_drop_info", "DropCode", level.numberAt("DropCode")).numberAt("Quantity");
        expectTold({levelStones}, level.get("TextRate5").string());
    }
}

// The page with the rates of a box shows those of the table, as parts of 100,000. The featured hero has what the others leave.
TEST_F(Odds, OfSummonsAddUpAndFitTheBoxesDescriptions)
{
    std::map<std::string, std::int64_t> sums;
    for (const Json& hero : contentRows("tb_shop_box_rate")) {
        for (const char* box : {"Box1Rate", "Box2Rate", "Box3Rate"}) sums[box] += hero.numberAt(box);
        if (hero.numberAt("Box3Rate") > 0)
            EXPECT_EQ(contentRow("tb_hero", "Id", hero.numberAt("HeroId")).numberAt("BasicGrade"), 5) << "shop_box_rare_info";
    }
    EXPECT_EQ(sums["Box1Rate"], 100000);
    EXPECT_EQ(sums["Box3Rate"], 100000);
    for (const Json& pickUp : contentRows("tb_shop_box_pickup")) {
        const Json& hero = contentRow("tb_shop_box_rate", "HeroId", pickUp.numberAt("HeroId"));
        const std::int64_t featured = 100000 - sums["Box2Rate"] + hero.numberAt("Box2Rate");
        EXPECT_GT(featured, 3 * hero.numberAt("Box1Rate")) << "shop_box_pickup_info, ui_0064_19: " << hero.text();
    }
    for (const Json& product : contentRows("tb_shop_box_product")) {
        const std::int64_t every = product.numberAt("MaxBonusCount");
        EXPECT_TRUE(every == 0 || every == 100) << "shop_box_hero_info, shop_box_pickup_info: " << product.text();
    }
}

TEST_F(Odds, OfTheWheelAndOfArtifactsAreAsTold)
{
    Drawer drawer;
    std::map<std::int64_t, std::int64_t> prizes;  // "One with x4 comes four times as often as one with x1": ui_brelt_odds
    const Json wheel = drawer.post("erl/cmd/1001/10202").get("ResponseList").items().at(0).items().at(1);
    for (const Json& prize : wheel.get("List").items()) prizes[prize.numberAt("Id")] = prize.numberAt("Count");
    Drawer::expectDrawn(prizes, [&] {
        drawer.player().erase("Wheel");
        server::setOwned(drawer.player(), server::Ruby, 0, 1000);
        drawer.post("erl/cmd/1001/11042");
        return std::stoll(drawer.player().get("Wheel").members().begin()->first);
    });

    Numbers lots = numbersIn(text("ui_0015_18"));  // of a common and a rare one, for one of a legendary one
    expectTold(lots, "ui_0015_18", "%s_direct.json");
    lots.push_back(1);
    std::map<std::int64_t, std::int64_t> artifacts;
    for (const Json& artifact : contentRows("tb_item_artifact"))
        artifacts[artifact.numberAt("Id")] = lots.at(std::size_t(artifact.numberAt("BasicGrade") - 1));
    drawer.player()["ArtifactCount"] = 1;
    Drawer::expectDrawn(artifacts, [&] {
        drawer.player().erase("Artifacts");
        server::setOwned(drawer.player(), server::RelicStone, 30420101, 1000);
        return drawer.post("api/User/Artifacts/Select/1001").get("ResponseObject").numberAt("ArtifactId");
    });
}
