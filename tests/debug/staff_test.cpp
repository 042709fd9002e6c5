/*
 * Tests the tools for staff: commands sent to the server as text, and a panel that five strokes of
 * a finger open. Each test starts either as a player or as staff, then sends commands or walks
 * through buttons by their labels, and looks at the screen and at the server's state. A walk goes
 * on from the screen that the previous one left, so the order of the walks matters.
 */
#include "app/PlayerPrefs.h"
#include "battle/stage/PlayCounters.h"
#include "engine/scene/Input.h"
#include "net/V2SM.h"
#include "tests/PlayerTest.h"

using namespace engine;

namespace {

class Staff : public PlayerTest {
public:
    void startAsStaff()
    {
        server().setWelcome({server::savedPlayer("mid").value(), true});
        launch();
        // A failing ASSERT_TRUE returns from this helper alone, which therefore has to be void;
        // the test that called it runs on.
        ASSERT_TRUE(reach(Scenes::Stage));
        walk("dismiss");
    }
    static void send(const char* command)
    {
        V2SM::getInstance()->send(GameServer::V2Type::ErlGM, {{"cmd", command}});
        play(0.3);
    }
    static void wave(int strokes)
    {
        Input::touchBegan(0, {200, 640});
        for (int stroke = 1; stroke <= strokes; ++stroke) {
            Input::touchMoved(0, {stroke % 2 ? 520.f : 200.f, 640});
            frames();
        }
        // Lifts the finger where the last stroke ended, at 520 after an odd number and at 200
        // after an even one, so the lift adds no stroke.
        Input::touchEnded(0, {strokes % 2 ? 520.f : 200.f, 640});
        frames();
    }
    static int openPlay() { return PlayerPrefs::getInstance()->getForKey(PlayCounters::kStagePlayId, 0); }
};

TEST_F(Staff, APlayerHasNoToolsAndCommandsAreRefused)
{
    startAs("mid");
    wave(5);
    for (const char* tool : {"btn_side_staff", "btn_test_mode", "list_debug"}) EXPECT_FALSE(shown(tool)) << tool;
    send("set_zone_num,165");
    EXPECT_TRUE(walk("expect server.zone == 31"));
}

TEST_F(Staff, OnlyASuccessfulChangeOfZoneForgetsTheOpenPlay)
{
    startAsStaff();
    ASSERT_NE(openPlay(), 0);
    // The first part is valid on its own, yet the bad second part refuses the whole text: the zone
    // stays 31.
    send("set_zone_num,40;no \"such\" command");
    EXPECT_TRUE(walk("expect \"gm fail, code 1\"\nexpect server.zone == 31"));
    EXPECT_NE(openPlay(), 0);
    send("set_zone_num,40");
    EXPECT_EQ(openPlay(), 0);
}

TEST_F(Staff, FiveStrokesOpenThePanelAndItsShortcutsLeaveTheGameRunning)
{
    startAsStaff();
    wave(4);
    EXPECT_FALSE(shown("list_debug"));
    wave(5);
    for (const char* label :
         {"Prev Time", "SpeedUp", "NormalSpec", "Event Daily Gift", "SyncAll", "Database_1", "Database_2", "IAP_INIT", "IAP_RELOAD",
          "guideUIVisible", "SyncWagon", "SyncBuff", "heroesExtracts", "BACK_ON", "SPLIT TEST", "PVPTopRankReward", "WB_Selected_2"})
        ASSERT_TRUE(walk(format("tap \"%s\"\ndismiss", label)));
    for (const char* popup : {"Banner", "HeroExtractList", "EventReward"})
        ASSERT_TRUE(walk(format("tap \"%s\"\nexpect no list_debug\ndismiss\ntap btn_test_mode", popup)));
    EXPECT_TRUE(
        walk("expect \"LowSpec\"\ntap InputTest\ntap textfield\ntype Hello\nexpect \"Hello\"\ntap 100 1100\nexpect no InputStringTest"));
    // 31 + 10 = 41. The change leads through the loading scene, so it comes after the steps that
    // need the panel.
    EXPECT_TRUE(walk("tap \"+10_ZONE\"\nwait zone == 41\nwait scene loading\nwait scene stage\ndismiss\nexpect agreed"));
    EXPECT_TRUE(playGoesOn());
}

TEST_F(Staff, ThePanelOpensWhatOnlyTheServerOrABadConnectionWouldShow)
{
    startAsStaff();
    wave(5);
    for (const char* label : {"CLEAR CDN", "GameClose", "resetTermsAgreed", "hide_net", "EMERGENCY_NOTICE"})
        ASSERT_TRUE(walk(format("tap \"%s\"\ndismiss", label)));
    ASSERT_TRUE(walk("tap Tower\nwait \"Floor 7\"\nexpect no list_debug\ntap btn_menu_close\nwait 1"));
    EXPECT_TRUE(walk("tap btn_test_mode\ntap Maintenance\nwait scene maintenance"));
}

}  // namespace
