#include "app/GameEvents.h"
#include "app/Texts.h"
#include "data/DataHelper.h"
#include "desktop/Lessons.h"
#include "desktop/Sight.h"
#include "engine/scene/Events.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuNoticeController.h"
#include "tests/PlayerTest.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/guide/UserGuideController.h"
#include "tutorial/guide/UserTipsController.h"
#include "tutorial/story/CartoonDB.h"
#include "tutorial/story/LayerStillCut.h"
#include "tutorial/story/TutorialAnimation.h"
#include "ui/UIController.h"

using namespace engine;
using testing::ElementsAre;

namespace {

class Lessons : public PlayerTest {
public:
    void begin(const std::string& commands = {})
    {
        startAs("new", "\n" + commands);
        desktop::lessons::attend(true);
    }
    static TutorialManager& tutorials() { return *TutorialManager::getInstance(); }
    TutorialManager::Done hear()
    {
        return [this](int code) { heard.push_back(code); };
    }

    std::vector<int> heard;
};

TEST_F(Lessons, EveryWayOutOfAGuideCallsBackAndResumesPlay)
{
    begin();
    UserGuideController::getInstance()->guide(4711, hear());  // it has no steps
    tutorials().showTutorial(12000, hear());
    tutorials().showTutorial(21000, hear());  // replaces it
    ASSERT_TRUE(walk("wait 1\nback\nwait PopupRewardItem\nexpect no PopupUserGuide\ndismiss\nexpect ruby == 330"));
    EXPECT_THAT(heard, ElementsAre(1, 1, 0));
    EXPECT_TRUE(playGoesOn());

    tutorials().showTutorial(22000, hear());
    ASSERT_TRUE(walk("tap btn_skip\nwait PopupRewardItem\ndismiss\nexpect ruby == 360"));
    EXPECT_THAT(heard, ElementsAre(1, 1, 0, 0));

    tutorials().showTutorial(12000, hear());
    changeScene(Scenes::Stage);
    ASSERT_TRUE(playUntil([] { return sceneType() == Scenes::Loading; }));
    ASSERT_TRUE(reach(Scenes::Stage));
    EXPECT_TRUE(playGoesOn());
    EXPECT_TRUE(tutorials().isTutorial(12000));
}

TEST_F(Lessons, APlayerWhoLeftTheFirstGuideStillGetsItsRubiesWithoutThePrologue)
{
    begin("set_zone_num,2");
    ASSERT_TRUE(tutorials().isTutorial(1));
    road.clear();
    restart();
    EXPECT_THAT(road, testing::Not(testing::Contains(Scenes::Prologue)));
    EXPECT_TRUE(walk("wait \"I am your wisp\"\ntap btn_skip\nwait PopupRewardItem"));
    EXPECT_FALSE(tutorials().isTutorial(1));
}

TEST_F(Lessons, TheWagonsGuideOpensTheWagonWhenItsZoneIsReached)
{
    begin("set_zone_num,2,5; set_hero,10100501,80");
    EXPECT_TRUE(walk(R"(tap UIChallengeBoss within 120
        tap btn_claim within 90
        wait 3
        tap 100 640
        wait no PopupHighGradeCardAction
        wait 0.5
        tap 100 640
        wait "The wagon rolls again"
        wait 0.5
        tap layout_next
        tap layout_center
        wait PopupWagon
        tap layout_next
        tap layout_next
        wait PopupRewardItem)"));
    EXPECT_FALSE(tutorials().isTutorial(41000));
}

TEST_F(Lessons, EachScreenStartsItsGuideWhichIsRewardedAtTheEnd)
{
    const std::pair<int, const char*> ways[] = {
        {12000, "tap btn_menu_hero\ntap btn_skip\nwait PopupRewardItem\nwait 1\nback\ntap hero_10100501\ntap node_btn_2/\"Skills\""},
        {13000, "tap node_btn_3/\"Equipment\""},
        {13100, ""},
        {21000, "tap btn_menu_close\ntap btn_menu_party"},
        {22000, "tap \"Artifacts\""},
        {23000, "tap \"Formation\""},
        {31000, "tap btn_menu_close\ntap btn_menu_dungeon\ntap btn_dungeon_boss"},
        {32000, "tap btn_menu_close\ntap btn_menu_dungeon\ntap btn_dungeon_relic"},
        {60000, "tap btn_menu_close\ntap btn_menu_shop"},
    };
    begin("set_zone_num,31");
    for (const auto& [contentId, way] : ways) {
        SCOPED_TRACE(contentId);
        ASSERT_TRUE(walk(format("%s\nwait 2\nexpect no TutorialAnimation", way)));
        for (int step = 1; step <= std::ssize(*UserGuideController::getInstance()->getCfgById(contentId)); ++step) {
            shot(format("guide_%d_%d", contentId, step));
            ASSERT_TRUE(walk("tap layout_next"));
        }
        EXPECT_TRUE(walk("wait PopupRewardItem within 3\nwait 1\nback\nwait no PopupRewardItem"));
        EXPECT_FALSE(tutorials().isTutorial(contentId));
    }
    ASSERT_TRUE(walk("tap btn_menu_close\nwait PopupEventReward\ndismiss"));  // the beginner's gift follows the shop's guide

    // The party's story waited, because the guide of its first tab was open.
    EXPECT_TRUE(walk("tap btn_menu_party\nwait \"This is your party\""));
}

TEST_F(Lessons, TheWispsStoryIsRewardedAtTheEndAndOneWithoutPiecesEndsAtOnce)
{
    begin();
    tutorials().showTutorial(20000, hear());
    ASSERT_TRUE(walk("wait \"This is your party\"\nwait 1"));
    shot("lesson");
    ASSERT_TRUE(
        walk("tap btn_story_next\nwait \"A tank holds\"\ntap btn_story_next\nwait PopupRewardItem\ndismiss\nexpect no TutorialAnimation"));
    EXPECT_THAT(heard, ElementsAre(0));

    DB::Struct::TipContentData empty;
    auto* player = TutorialAnimation::create();
    player->setData(&empty);
    player->setCallbackHandler([this] { heard.clear(); });
    UIController::getInstance()->addMenuUI(player, UIOrder::Tutorial);
    EXPECT_TRUE(heard.empty());
}

TEST_F(Lessons, ATipsStoryIsRewardedOnlyTheFirstTime)
{
    begin();
    tutorials().showTip(4711);
    EXPECT_FALSE(shown("TutorialAnimation"));

    for (const char* reward : {"wait PopupRewardItem\ndismiss", "wait 1\nexpect no PopupRewardItem"}) {
        tutorials().showTip(11000);
        ASSERT_TRUE(walk("wait btn_story_next\nexpect no btn_story_skip"));
        shot("tip");
        for (int taps = 0; taps < 30 && shown("TutorialAnimation"); ++taps) walk("try btn_story_next");
        EXPECT_TRUE(walk(format("expect no TutorialAnimation\n%s\nexpect ruby == 310\nexpect agreed", reward)));
    }
}

TEST_F(Lessons, ATapBeforeTheEndOfAPieceIsKept)
{
    begin();
    int ends = 0;
    tutorials().showCartoon(DB::table<DB::CartoonDB>().findByZone(1), [&](LayerStillCut* player) { ends += player->m_skipped ? 100 : 1; });
    for (const char* line : {"story_spark_1", "story_spark_2", "story_spark_3"}) {
        ASSERT_TRUE(playUntil([&] { return shown(line) && shown("img_story_finger"); }, 5)) << line;
        tap(Vec2{360, 640});
    }
    play(1);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(shown("TutorialAnimation"));
}

TEST_F(GameTest, ACartoonIsMarkedAsSoonAsItsZoneIsUnlocked)
{
    loadTables();
    const auto& marks = *UIMenuNoticeController::getInstance();
    const int cartoon = DB::table<DB::CartoonDB>().findByZone(1)->ContentId;
    ASSERT_FALSE(marks.isNotice(cartoon));
    Events::send(event::kZoneChanged);
    EXPECT_TRUE(marks.isNotice(cartoon));
    EXPECT_TRUE(marks.isNotice(int(SideMenu::Setting)));
}

TEST_F(Lessons, ARefusedCartoonKeepsItsMark)
{
    begin("set_zone_num,3");
    ASSERT_TRUE(walk("tap btn_option\ntap slot_cartoon\ntap cartoon_2\nwait btn_story_skip"));
    stored()["HighestZone"] = 1;
    ASSERT_TRUE(walk("tap btn_story_skip\nwait 1\nexpect cartoon_2/spNotice"));
    EXPECT_FALSE(DB::table<DB::CartoonDB>().findByZone(3)->Viewed);
    EXPECT_TRUE(DB::table<DB::CartoonDB>().isLocked(11));
    EXPECT_TRUE(DB::table<DB::CartoonDB>().isLocked(2)) << "there is no cartoon";
}

TEST_F(Lessons, AnotherPageOfTipsReplacesTheOpenOneAndEveryTextExists)
{
    begin();
    UserTipsController::getInstance()->showTips(11000);
    UserTipsController::getInstance()->showTips(23000);
    frames();
    EXPECT_EQ(desktop::findAllShown("tipsbg").size(), 2u);

    for (const auto* tutorial : tutorials().getDataList()) {
        const auto* steps = UserGuideController::getInstance()->getCfgById(tutorial->ContentId);
        for (const auto& step : steps ? *steps : UserGuideController::Steps()) EXPECT_NE(text(step.text), step.text);
    }
}

}  // namespace
