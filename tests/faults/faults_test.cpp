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
