/*
 * Plays the dungeon screens by script, as a player with prepared progress would, and checks
 * messages, keys and the number of begin requests. The second argument of startAs holds commands
 * that shape this player, such as empty tickets or a full bag. Where a count of 0 requests is
 * expected, the entry has to be closed on the device, before the server is asked.
 */
#include "app/PlayerPrefs.h"
#include "battle/stage/BattleController.h"
#include "battle/stage/PlayCounters.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/StageController.h"
#include "items/data/UserResourceManager.h"
#include "modes/dungeon/ModeDataManager.h"
#include "tests/PlayerTest.h"
#include "tests/net/ConnectionTest.h"

namespace {

class DungeonScreens : public PlayerTest {
protected:
    int keys() { return int(server::owned(stored(), server::DungeonKey)); }
    // Matches boss runs such as "/3/21000004/", but not relic runs, whose address has "/3/22000".
    int begunRuns() const { return sent("/3/21000"); }
};

TEST_F(DungeonScreens, ALostFightReturnsToItsScreenAndGivesTheKeysBack)
{
    startAs("mid", "\nclear_bosses,1,3,9,100");
    ASSERT_TRUE(
        walk("tap btn_menu_dungeon\ntap btn_dungeon_boss\ntap card_3\ntap btn_rank_10\ntap btn_enter\nwait \"no party\"\nwait 0.5"));
    ASSERT_TRUE(walk("tap \"OK\"\ntry \"OK\"\nwait scene boss-dungeon"));
    EXPECT_EQ(begunRuns(), 1);
    // Read while the fight runs, when the 25 keys are already paid, so the refund shows as a rise
    // by 25.
    const int during = keys();
    ASSERT_TRUE(walk("wait scene stage within 60\nexpect no PopupBossResult\nexpect agreed"));
    EXPECT_EQ(keys(), during + 25);
    walk("wait \"25  Enter\"\nwait 1\nback\nwait btn_dungeon_relic");
}

TEST_F(DungeonScreens, TheQuestionAboutLeavingClosesWhenTheResultOpens)
{
    startAs("mid", "\nclear_bosses,1,3,9,100");
    ASSERT_TRUE(
        walk("tap btn_menu_dungeon\ntap btn_dungeon_boss\ntap card_3\ntap btn_rank_10\ntap btn_enter\nwait \"no party\"\nwait 0.5"));
    ASSERT_TRUE(walk("tap \"OK\"\ntry \"OK\"\nwait scene boss-dungeon\nwait UIModeExit\nwait 0.5\nback\nwait ModeExit\nwait 0.5"));
    // The win arrives while the question is still open. If it stayed, it would offer to leave a
    // run that is already decided.
    BattleController::getInstance()->onResult(Battle::ResultType::Win, 0, false);
    walk("wait PopupBossResult\nexpect no ModeExit");
}

TEST_F(DungeonScreens, ClosedEntriesSayWhy)
{
    startAs("mid", "\nset_tickets,4,0\nadd_equipment,30311101,250");
    // The full bag stops both buttons of the boss. Of the daily dungeons, 28000101 is closed by
    // its day, while 28000301 gets as far as the missing tickets.
    walk(
        "tap btn_menu_dungeon\ntap btn_dungeon_boss\ntap btn_instant\nwait \"bag is full\"\nwait 0.5\nback\n"
        "tap btn_enter\ntap \"OK\"\nwait \"bag is full\"\ntap \"OK\"\nwait PopupEquipmentExtract\n"
        "dismiss\ntap btn_menu_back\ntap btn_dungeon_daily\ntap card_28000101\nexpect \"closed today\"\ntap card_28000301\n"
        "wait \"All done\"");
    EXPECT_EQ(begunRuns(), 0);
}

TEST_F(DungeonScreens, KeysGainedOnTheRunningStageCanClearABossInstantly)
{
    startAs("mid", "\nset_res,KeyCount,0");
    walk("tap btn_menu_dungeon");
    // The key goes into the player's resources and into the stage's counter, as if it had dropped
    // there. The server still has 0, so the instant run can succeed only once the stage's gain has
    // been reported.
    UserResourceManager::getInstance()->addUserRes(ItemId::DungeonKey, 0, 1);
    PlayerPrefs::getInstance()->setForKey(PlayCounters::kKeys, PlayerPrefs::getInstance()->getForKey(PlayCounters::kKeys, 0) + 1);
    ASSERT_EQ(keys(), 0) << "the stage hasn't reported it yet";
    walk(
        "tap btn_dungeon_boss\ntap btn_rank_1\ntap btn_instant\nwait PopupRewardItem\nexpect agreed\ndismiss\ntry btn_menu_close\nexpect "
        "agreed");
    EXPECT_TRUE(playGoesOn());
}

TEST_F(DungeonScreens, MissingKeysAreMentionedBeforeTheFiveSecondRule)
{
    startAs("mid", "\nset_res,KeyCount,0");
    walk("tap btn_menu_dungeon\ntap btn_dungeon_boss\ntap btn_rank_4\ntap btn_instant\nwait \"Not enough keys\"");
}

TEST_F(DungeonScreens, ADailyDungeonClosesAtTheEndOfItsDay)
{
    startAs("mid");
    walk("tap btn_menu_dungeon\ntap btn_dungeon_daily\ntap card_28000301\ntap btn_popup\ntap btn_slide_down\nwait no PopupDungeonParty");
    // The time away carries the open screen into the next day: the tickets are still shown as 3/3,
    // yet the dungeon is shut and no begin may be sent.
    walk("away 15000\nwait \"3/3\"\ndismiss\ntap btn_enter\nwait \"closed today\"");
    EXPECT_EQ(sent("/4/28000"), 0);
}

TEST_F(DungeonScreens, LockedDungeonsCannotBeOpened)
{
    startAs("new", "\nset_zone_num,7\nfinish_tutorials");
    walk("tap btn_menu_dungeon\ntap btn_dungeon_relic\nwait 1\nexpect btn_dungeon_boss");
    shot("dungeon_locked");
}

TEST_F(DungeonScreens, TreasureTicketsAreBoughtAndSpentImmediately)
{
    startAs("mid", "\nset_tickets,2,0");
    ASSERT_TRUE(walk("tap btn_menu_dungeon\ntap btn_dungeon_treasure\nwait 1.5\ntap card_24000201\nwait btn_buy_ticket"));
    shot("treasure_tickets");
    ASSERT_TRUE(
        walk("tap btn_buy_ticket\nwait \"1/3\"\nexpect agreed\ntap btn_instant\nwait PopupDungeonLevelup\nwait 1\nback\n"
             "wait no PopupDungeonLevelup"));
    // Goes back through whatever the run has opened until the guide is shown, in at most five
    // steps.
    for (int i = 0; i < 5 && !shown("guide"); ++i) walk("wait 2\nback");
    EXPECT_EQ(ModeDataManager::getTreasureDungeonData(24000201, 1)->Level, 3);
    walk(
        "expect agreed\nwait 1.5\ntap card_24000201\ntap btn_rank_2\nexpect lbl_detail_title/\"Normal\"\ntap btn_rank_1\n"
        "expect lbl_detail_title/\"Easy\"\ntap btn_ad_ticket\nwait \"1/3\"");
    const auto* tickets = ModeDataManager::getTreasureDungeonData(24000201, 1);
    // One ticket came from rubies and one from the ad. The ad leaves the price alone, so the next
    // one costs 80, the step after the first price of 60.
    EXPECT_EQ(tickets->ExtraCount, 2);
    EXPECT_EQ(tickets->nextExtraCost->Quantity, 80) << "only the first was bought";
}

TEST_F(DungeonScreens, AnInvalidDealIsNotRequestedOverAndOver)
{
    startAs("mid");
    stored()["Treasure"] = {{"Group", 999}};
    walk("tap btn_menu_dungeon\ntap btn_dungeon_treasure\nwait 3");
    EXPECT_EQ(sent("GroupSelect"), 1);
}

}  // namespace
