// Plays every walk again over a slow connection, where a request takes up to three seconds and may overtake others: client and server must
// end in the same state. SLOW_LINES=20 plays each walk with so many different delays.
#include "desktop/Standing.h"
#include "engine/storage/Config.h"
#include "tests/PlayerTest.h"
#include "tests/WalkFiles.h"

using namespace engine;
using namespace testing;

namespace {

struct SlowLine : PlayerTest, WithParamInterface<std::tuple<std::string, int>> {};

int lines()
{
    const char* wanted = std::getenv("SLOW_LINES");
    return wanted ? toInt(wanted) : 1;
}

}  // namespace

TEST_P(SlowLine, LeavesClientAndServerInTheSameState)
{
    const auto& [walk, line] = GetParam();
    useSlowLine(unsigned(std::hash<std::string>()(walk) + line));
    Config::addOverride("option.menu", "all");

    const std::string lines = walks::read(walk);
    server().setWelcome(walks::welcomeOf(lines));
    launch();
    desktop::Hand hand;
    hand.setServer(&server());
    hand.expectSlowLine();
    ASSERT_TRUE(hand.readLines(lines));
    for (hand.act(Clock::seconds()); !hand.hasEnded() && !Director::isEnding(); hand.act(Clock::seconds())) frames();
    ASSERT_EQ(hand.getMissed(), 0);

    if (server().getWelcome().asStaff) return;  // changes by staff reach the game at its next login
    EXPECT_TRUE(playUntil([this] { return desktop::disagreement(server()).empty(); }, 20)) << desktop::disagreement(server());
}

INSTANTIATE_TEST_SUITE_P(, SlowLine, Combine(ValuesIn(walks::names()), Range(0, lines())),
                         [](const auto& each) { return std::get<0>(each.param) + "_" + toText(std::get<1>(each.param)); });
