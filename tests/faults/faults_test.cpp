#include "battle/stage/PlayCounters.h"
#include "desktop/Standing.h"
#include "engine/storage/Preferences.h"
#include "net/FailedRequests.h"
#include "net/V2SM.h"
#include "tests/PlayerTest.h"

using Faults = PlayerTest;

TEST_F(Faults, APurchaseWhoseAnswerIsDamagedIsRetriedAndCountsOnce)
{
    startAs("mid");
    walk("tap btn_menu_hero\ntap hero_10100501");
    const auto level = [this] { return stored().get("Heroes").get(10100501).get("Lv").number(); };
    const auto before = level();
    server().fail({.path = "eroes", .damaged = true});
    walk("tap btnLevelup\ntap btn_retry\nwait no btn_retry\nexpect agreed");
    EXPECT_EQ(level(), before + 1);
}

TEST_F(Faults, AWagonStepWhoseAnswerIsDamagedIsRetried)
{
    startAs("mid");
    server().fail({.path = "Wagons/BuildUp", .damaged = true});
    walk("tap UIWagon\ntap btn_collect\nwait PopupRewardItem\nwait 1\nback\ntap btn_build\ntap btn_retry\nwait \"Lv.10\"\nexpect agreed");
}

TEST_F(Faults, ACommandThatChargesIsRetriedWhenItsAnswerIsDamaged)
{
    constexpr int kUseItem = 12003;
    startAs("mid");
    server().fail({.path = "/12003", .damaged = true});
    V2SM::getInstance()->sendCommand(kUseItem);
    walk("tap btn_retry\nwait no btn_retry");
}

namespace {

/// A request that includes what the stage has counted on the device.
struct Carrier {
    const char* name;
    const char* path;
    const char* way;
    const char* staffCommands = "";
};

constexpr const char* kToTheWagonsStep = "tap UIWagon\ntap btn_collect\nwait PopupRewardItem\nwait 1\nback\ntap btn_build";

constexpr Carrier kCarriers[] = {
    {"WagonBuildUp", "Wagons/BuildUp", kToTheWagonsStep},
    {"WagonGradeUp", "Wagons/Upgrade", kToTheWagonsStep, "set_wagon,8,0,600"},
    {"Passive", "ItemPassives/BuildUp", "tap btn_menu_party\ntap btn_passive_30800001\ntap btn_passive_raise"},
    {"EndOfAPlay", "User/End/", ""},
};

struct Killed : PlayerTest, testing::WithParamInterface<std::tuple<Carrier, bool>> {};

}  // namespace

TEST_P(Killed, BeforeTheAnswerTheGameLosesAndRepeatsNothing)
{
    const auto& [carrier, hasArrived] = GetParam();
    startAs("mid", carrier.staffCommands);
    ASSERT_TRUE(playUntil([] { return engine::Preferences::has(PlayCounters::kKCoin); }, 60));
    const desktop::Standing before = desktop::clientStanding();

    server().fail({.path = carrier.path, .status = hasArrived ? 200 : 0, .cut = true});
    if (*carrier.way) walk(carrier.way);
    ASSERT_TRUE(playUntil([] { return FailedRequests::getInstance()->first() != nullptr; }, 120));
    desktop::Standing shown = desktop::clientStanding();
    relaunch();
    ASSERT_TRUE(pressOnUntil([] { return sceneType() == Scenes::Loading; }));

    EXPECT_EQ(desktop::disagreement(server()), "");
    const bool isPriceBack = !hasArrived && *carrier.way;
    for (const auto& [name, now] : desktop::clientStanding()) {
        const bool isPrice = name == (carrier.name == std::string("Passive") ? "kcoin" : "wood");
        if (isPrice && isPriceBack)
            EXPECT_GE(now, before.at(name)) << name;
        else if (name == "wood" || name == "kcoin" || name == "keys")
            EXPECT_NEAR(now.toDouble(), shown[name].toDouble(), 2) << name;
    }
}

INSTANTIATE_TEST_SUITE_P(, Killed, testing::Combine(testing::ValuesIn(kCarriers), testing::Bool()), [](const auto& each) {
    return std::get<0>(each.param).name + std::string(std::get<1>(each.param) ? "ThatHasArrived" : "ThatWasLost");
});
