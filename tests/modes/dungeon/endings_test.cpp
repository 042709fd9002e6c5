/*
 * Plays dungeon runs through the game's screens against a server that can be told to refuse or
 * ignore a request, and compares both sides after the ways a run can end. The fixture takes its
 * baselines once in SetUp and expectWins measures against them, so its number of wins is a total
 * since the start of the test, not the result of the last run. A scenario enters, ends the run and
 * waits for the stage before it counts. The later tests cover the treasure screen and the forced
 * end of a stage's play.
 */
#include "app/PlayerPrefs.h"
#include "battle/stage/BattleController.h"
#include "battle/stage/PlayCounters.h"
#include "battle/stage/StageController.h"
#include "modes/dungeon/DungeonPlays.h"
#include "modes/dungeon/ModeDataManager.h"
#include "tests/RefusingServer.h"

using namespace engine;

namespace {

using Fight = ModeDataManager::Fight;

// --- All the ways in which a run can end

struct Dungeon {
    const char* name;
    const char* toItsScreen;
    const char* button;
    int scene;
    const char* begin;  ///< part of the address of its begin request
    int keys, tickets;  ///< the cost of a win
    server::Goal goal;
    // How far one win moves the goal. The relic row pays 10 keys and counts 5 runs, so a single
    // win there must add 5.
    int runs;
    // A function and not a pointer, as the table is built at compile time, before the levels
    // exist. Its rank has to be the one that toItsScreen taps, or the shortened battle time would
    // hit another level.
    Fight* (*level)();

    friend void PrintTo(const Dungeon& dungeon, std::ostream* out) { *out << dungeon.name; }
};

constexpr Dungeon kDungeons[] = {
    {"boss", "tap btn_dungeon_boss\ntap btn_rank_4", "btn_enter", 13, "/3/21000004/", 2, 0, server::BossDungeons, 1,
     []() -> Fight* { return ModeDataManager::getBossDungeonData(1, 1, 4); }},
    {"relic", "tap btn_dungeon_relic\ntap btn_rank_3", "btn_instant", 14, "/3/22000003/", 10, 0, server::BossDungeons, 5,
     []() -> Fight* { return ModeDataManager::getBossDungeonData(2, 1, 3); }},
    {"daily", "tap btn_dungeon_daily\ntap card_28000401\ntap btn_rank_3", "btn_enter", 16, "/4/28000404/", 0, 1, server::DailyDungeons, 1,
     []() -> Fight* { return ModeDataManager::getDailyDungeonData(28000401, 3); }},
};

class DungeonEndings : public RefusingServer, public testing::WithParamInterface<Dungeon> {
protected:
    void SetUp() override
    {
        startAs("mid");
        // enter() has no step that answers a message about a missing party, so the party popup has
        // to be visited first.
        walk(
            format("tap btn_menu_dungeon\n%s\ntap btn_popup\ntap btn_slide_down\nwait no PopupDungeonParty\nback\nwait 0.5\nback\nwait 0.5",
                   dungeon.toItsScreen));
        runsBefore_ = server::goalCount(stored(), dungeon.goal);
        keysBefore_ = keys();
    }

    bool knock() { return walk(format("dismiss\ntap btn_menu_dungeon\n%s\ntap %s", dungeon.toItsScreen, dungeon.button)); }

    bool enter()
    {
        const int begun = sent(dungeon.begin);
        if (!knock() || !walk(format("try %s\nwait scene %d\nwait UIModeExit\nexpect agreed", dungeon.button, dungeon.scene))) return false;
        EXPECT_EQ(sent(dungeon.begin), begun + 1) << "a second tap doesn't begin another run";
        return true;
    }

    static void decide(Battle::ResultType outcome) { BattleController::getInstance()->onResult(outcome, 0, false); }

    /// Counts the wins since the start of the test, on both sides. The stage must be running again.
    void expectWins(int wins, const char* after)
    {
        SCOPED_TRACE(after);
        walk("wait scene stage\ndismiss\ntry btn_menu_close\nexpect agreed");
        EXPECT_EQ(keysBefore_ - keys(), wins * dungeon.keys);
        EXPECT_EQ(server::goalCount(stored(), dungeon.goal) - runsBefore_, wins * dungeon.runs);
        EXPECT_TRUE(playGoesOn());
        // A win in the daily row leaves 3 - 1 = 2 tickets. In the other rows the cost is 0 and the
        // count has to stay at 3.
        EXPECT_EQ(stored().get("Tickets").get(4).get("Left").number(), 3 - wins * dungeon.tickets);
        EXPECT_EQ(ModeDataManager::getDailyDungeonData(28000401, 1)->EnterTicket, 3 - wins * dungeon.tickets);
    }

    const Dungeon& dungeon = GetParam();

private:
    /// Without those gained on the stage in the meantime.
    int keys() { return int(server::owned(stored(), server::DungeonKey)) - int(server::goalCount(stored(), server::KeysGained)); }

    std::int64_t runsBefore_ = 0;
    int keysBefore_ = 0;
};

TEST_P(DungeonEndings, OnlyAWinCostsAndPays)
{
    // The level is shared game data, so the old time is kept and put back once this run has timed
    // out. The later runs would otherwise end by themselves.
    const int seconds = std::exchange(dungeon.level()->BattleTime, 1);
    ASSERT_TRUE(enter());
    expectWins(0, "running out of time");
    dungeon.level()->BattleTime = seconds;

    ASSERT_TRUE(enter());
    walk("back\ntap ModeExit/\"OK\"");
    expectWins(0, "leaving");

    ASSERT_TRUE(enter());
    restart();
    expectWins(0, "a restart in the middle");

    ASSERT_TRUE(enter());
    // The first result has to stand. If the later ones had an effect, the win would lose its
    // payment or be ended twice.
    decide(Battle::ResultType::Win);
    decide(Battle::ResultType::Lose);
    decide(Battle::ResultType::Exit);
    walk("tap btn_close\nwait PopupRewardItem\nexpect agreed");
    restart();
    expectWins(1, "a win, and a restart over its result");
}

TEST_P(DungeonEndings, ARefusalCostsNothingAndReturnsToTheStage)
{
    refuseNext(dungeon.begin, server::NoMatch);
    ASSERT_TRUE(knock());
    walk("wait PopupBasicNotice\nexpect agreed\ntap \"OK\"\nwait no PopupBasicNotice\nwait 3\nback\nwait 0.5\nback\nwait 0.5");
    expectWins(0, "a refused begin");

    ASSERT_TRUE(enter());
    // Set after entering, as an end of the stage's play has the same part in its address and could
    // use up the refusal.
    refuseNext("/End/", server::NoMatch);
    decide(Battle::ResultType::Win);
    walk("wait PopupBossResult\nexpect no PopupRewardItem\nexpect agreed\ntap btn_close");
    expectWins(0, "a refused win");

    ASSERT_TRUE(enter());
    refuseNext("/End/", kNoWord);
    decide(Battle::ResultType::Win);
    // No result has to be closed here. Without an answer the game must find its own way back, and
    // the restart must not turn the run into a win afterwards.
    walk("wait scene stage\nexpect agreed");
    restart();
    expectWins(0, "an end without an answer");
}

INSTANTIATE_TEST_SUITE_P(Each, DungeonEndings, testing::ValuesIn(kDungeons), [](const auto& each) { return each.param.name; });

// --- The treasure screen, and the forced end

using DungeonRefusals = RefusingServer;

TEST_F(DungeonRefusals, TheTreasureScreenAdaptsToAServerWithAnotherPick)
{
    startAs("mid");
    ASSERT_TRUE(walk("tap btn_menu_dungeon\ntap btn_dungeon_treasure\nwait 1.5"));
    // Changed while the screen is already open and still offers its earlier cards. Tapping
    // 24000101 must then select the 24000301 that the server holds.
    stored()["Treasure"]["Pick"] = 24000301;
    ASSERT_TRUE(walk("tap card_24000101\nwait \"Blows\""));
    EXPECT_EQ(ModeDataManager::getInstance()->getSelectedTreasure()->DungeonId, 24000301);

    // The second character of "/2/24000301/" is a 2, so that round taps btn_enter, while the two
    // with "/End/" tap btn_instant. A ticket lost in one round would break the "3/3" of the next.
    for (const auto& [address, code] : {std::pair{"/2/24000301/", kNoWord}, {"/End/", int(server::NoMatch)}, {"/End/", kNoWord}}) {
        GameController::getInstance()->holdPlay();  // or the end of the stage's play might get the refusal
        refuseNext(address, code);
        ASSERT_TRUE(walk(format("tap %s\nwait 1\nexpect btn_instant\nexpect \"3/3\"\nexpect no PopupTreasureResult\nexpect agreed",
                                address[1] == '2' ? "btn_enter" : "btn_instant")));
    }
}

TEST_F(DungeonRefusals, ARefusedDealIsRequestedOnlyOnce)
{
    startAs("mid");
    refuseNext("GroupSelect", 5);
    walk("tap btn_menu_dungeon\ntap btn_dungeon_treasure\nwait 3");
    EXPECT_EQ(sent("GroupSelect"), 1);
}

TEST_F(DungeonRefusals, AForcedEndClosesTheStagesPlayWithoutABossWin)
{
    startAs("mid");
    const auto isOpen = [] { return PlayerPrefs::getInstance()->getForKey(PlayCounters::kStagePlayId, 0) != 0; };
    for (const bool atTheBoss : {false, true}) {
        if (atTheBoss) {
            changeScene(Scenes::Stage);
            ASSERT_TRUE(walk("wait 2\ndismiss"));
            StageController::getInstance()->setChallengeBossReady(true);
            ASSERT_TRUE(walk("wait BossHPBar within 120"));
        }
        ASSERT_TRUE(playUntil(isOpen, 10));
        const int ends = sent("/End/");
        int calls = 0;
        PlayMode::forceEndPlay([&] { ++calls; });
        ASSERT_TRUE(playUntil([&] { return calls == 1; }, 2));
        EXPECT_FALSE(stored().get("Plays").get(1).get("Answer").isNull());
        // At the boss, a forced end that was taken for a victory would raise the highest zone
        // above 31.
        EXPECT_EQ(server::highestZone(stored()), 31);

        // With no open play the callback runs before forceEndPlay returns, which is why nothing is
        // awaited here, and no further end request may be sent.
        PlayMode::forceEndPlay([&] { ++calls; });
        EXPECT_EQ(calls, 2) << "nothing is being played any more";
        EXPECT_EQ(sent("/End/"), ends + 1);
    }
}

}  // namespace
