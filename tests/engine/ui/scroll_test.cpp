#include "engine/scene/Input.h"
#include "engine/ui/ListView.h"
#include "engine/ui/PageView.h"
#include "tests/engine/ui/WidgetTest.h"

using namespace engine;

namespace {

struct Scrolling : WidgetTest {
    /// A list at the origin, 400 high, with rows of 100.
    ListView* list(int rows)
    {
        ListView* list = place(ListView::create(), {0, 0, 400, 400});
        for (int i = 0; i < rows; ++i) list->addChild(Layout::create({400, 100}));
        noteScrolls(list);
        return list;
    }

    PageView* pages(int count)
    {
        PageView* pages = place(PageView::create(), {0, 0, 600, 400});
        for (int i = 0; i < count; ++i) pages->addChild(Layout::create());
        noteScrolls(pages);
        return pages;
    }

    static float top(Node* node) { return node->getWorldBox().maxY(); }
};

}  // namespace

TEST_F(Scrolling, AButtonInAListLetsItScrollAndIsCancelledWhenTheFingerIsLifted)
{
    ListView* rows = list(0);
    Button* first = button("row", {0, 0, 400, 1000}, rows);
    pull({200, 100}, {0, 15});
    EXPECT_EQ(heard(), "row began, row ended, row clicked");
    EXPECT_EQ(top(first), 400);

    down({200, 100});
    move({0, 200});
    EXPECT_EQ(heard(), "row began");
    EXPECT_NEAR(top(first), 600, 20);
    up();
    EXPECT_THAT(heard(), testing::StartsWith("row cancelled"));
    EXPECT_EQ(first->getTouchPosition() - first->getTouchStart(), (Vec2{0, 200}));
}

TEST_F(Scrolling, AFlickGoesAboutAsFarOnASlowPhoneButNotIfTheFingerRestsFirst)
{
    constexpr int kEvents = 120;  // a second
    const auto glideAfter = [this](int framesPerSecond, int moves, int rest) {
        ListView* rows = list(100);
        const float before = rows->getInnerPosition().y;
        const auto place = [](int move) { return Vec2{200, 10 + 5 * float(move)}; };
        Input::touchBegan(0, place(0));
        for (int i = 1; i <= moves + rest; ++i) {
            if (i % (kEvents / framesPerSecond) == 0) Director::step(1.0 / framesPerSecond);
            if (i <= moves) Input::touchMoved(0, place(i));
        }
        Input::touchEnded(0, place(moves));
        Director::step(1.0 / framesPerSecond);
        play(3);
        const float way = rows->getInnerPosition().y - before;
        rows->remove();
        return way - 5 * float(moves);
    };
    for (const int framesPerSecond : {60, 30, 15, 8}) {
        for (const int moves : {12, 30, 60}) {
            EXPECT_NEAR(glideAfter(framesPerSecond, moves, 0), 210, 110) << framesPerSecond << ", " << moves;
            EXPECT_LE(glideAfter(framesPerSecond, moves, kEvents / 4), 0) << framesPerSecond << ", " << moves;
        }
    }
}

TEST_F(Scrolling, TheWheelMovesTheListUnderTheMouseUnlessItIsCovered)
{
    Button* row = button("row", {0, 0, 400, 1000}, list(0));
    const auto turn = [](float down) {
        Input::wheel({200, 100}, down);
        play(0.5);
    };
    turn(90);
    EXPECT_EQ(top(row), 490);
    turn(900);
    EXPECT_EQ(top(row), 1000);
    EXPECT_EQ(heard(), "ended, bottom, ended");

    button("cover", {0, 0, 400, 400});
    turn(-90);
    EXPECT_EQ(top(row), 1000);
}

TEST_F(Scrolling, AButtonInAListTooShortToMoveIsStillClicked)
{
    button("row", {0, 0, 400, 300}, list(0));
    pull({200, 150}, {0, 100});
    frames();
    EXPECT_EQ(heard(), "row began, bottom, row ended, row clicked, ended");
}

TEST_F(Scrolling, TheContentIsNeverSmallerThanTheViewAndIsAlignedWithItsTop)
{
    ScrollView* view = place(ScrollView::create(), {0, 0, 400, 400});
    view->setInnerSize({100, 300});
    EXPECT_EQ(view->getInnerSize(), (Size{400, 400}));
    view->setContentSize({400, 200});
    EXPECT_EQ(view->getInnerSize(), (Size{400, 300}));
    EXPECT_EQ(view->getInnerPosition(), (Vec2{0, -100}));
    view->getInner()->setPositionY(-70);
    view->setInnerSize({400, 1000});
    EXPECT_EQ(view->getInnerPosition(), (Vec2{0, -770}));
    view->setInnerPosition({50, 50});
    EXPECT_EQ(view->getInnerPosition(), (Vec2{0, 0}));
}

TEST_F(Scrolling, AListArrangesItsItemsByTheNextFrameAndAtOnceForAJump)
{
    ListView* rows = list(2);
    rows->setMargin(10);
    frames();
    EXPECT_EQ(top(rows->getItem(1)), 290);
    rows->getItem(0)->setContentSize({400, 50});
    rows->insert(Layout::create({400, 20}), 0);
    frames();
    EXPECT_EQ(top(rows->getItem(2)), 310);
    rows->removeItem(1);
    frames();
    EXPECT_EQ(top(rows->getItem(1)), 370);

    Widget* first = rows->getItem(0);
    rows->addChild(first);
    EXPECT_EQ(rows->getCount(), 2);
    EXPECT_EQ(rows->getIndex(first), 1);

    rows->setVisible(false);
    for (int i = 0; i < 10; ++i) rows->addChild(Layout::create({400, 100}));
    rows->jumpToItem(6, {0, 0}, {0, 0});
    EXPECT_EQ(top(rows->getItem(6)), 100);
    rows->jumpToItem(99, {0, 0}, {0, 0});
    EXPECT_EQ(top(rows->getItem(6)), 100);
    EXPECT_EQ(heard(), "");
}

TEST_F(Scrolling, AFlickReportsTheEdgeThatItReachesBeforeItsEnd)
{
    ListView* rows = list(8);
    flick({200, 100}, {0, 150});
    EXPECT_EQ(heard(), "");
    play(2);
    EXPECT_EQ(heard(), "bottom, ended");
    EXPECT_EQ(rows->getInnerPosition().y, 0);
    pull({200, 100}, {0, 100});
    frames();
    EXPECT_EQ(heard(), "bottom, ended");
}

TEST_F(Scrolling, ANewFingerStopsTheGlide)
{
    ListView* rows = list(100);
    flick({200, 100}, {0, 150});
    down({200, 100});
    const Vec2 stopped = rows->getInnerPosition();
    up();
    play(1);
    EXPECT_EQ(rows->getInnerPosition(), stopped);
    EXPECT_EQ(heard(), "ended");
}

TEST_F(Scrolling, ContentPulledPastAnEdgeFollowsAtHalfSpeedAndReturns)
{
    ListView* rows = list(8);
    rows->setBounce(true);
    down({200, 350});
    move({0, -200});
    EXPECT_NEAR(top(rows->getItem(0)), 300, 10);
    up();
    play(0.3);
    EXPECT_EQ(top(rows->getItem(0)), 400);
    EXPECT_EQ(heard(), "top, ended");
}

TEST_F(Scrolling, AViewThatScrollsInTheFingersDirectionTakesItOver)
{
    ListView* rows = list(0);
    ScrollView* strip = place(ScrollView::create(), {0, 0, 400, 1000}, rows);
    strip->setDirection(ScrollView::Direction::Horizontal);
    strip->setInnerSize({2000, 1000});
    pull({300, 100}, {-200, 50});
    EXPECT_EQ(top(strip), 400);
    const float left = strip->getInnerPosition().x;
    EXPECT_NEAR(left, -200, 20);
    pull({300, 100}, {-50, 200});
    EXPECT_NEAR(top(strip), 600, 20);
    EXPECT_EQ(strip->getInnerPosition().x, left);
}

TEST_F(Scrolling, AViewThatIsSwitchedOffUnderTheFingerReleasesItPermanently)
{
    ListView* rows = list(8);
    down({200, 100});
    rows->setTouchEnabled(false);
    move({0, 5}, 1);
    rows->setTouchEnabled(true);
    move({0, 200});
    EXPECT_EQ(top(rows->getItem(0)), 400);
}

TEST_F(Scrolling, OnlyACompletedScrollReportsItsEnd)
{
    ListView* rows = list(8);
    rows->scrollToBottom(1);
    play(0.6);
    rows->scrollToBottom(1);
    play(0.5);
    EXPECT_EQ(heard(), "auto ended");
    rows->scrollToTop(1);
    play(0.5);
    rows->stopScrolling();
    play(1);
    EXPECT_EQ(heard(), "");
}

TEST_F(Scrolling, AMagnetCentresTheNearestItem)
{
    ListView* rows = list(8);
    rows->setMagnet(true);
    frames();
    EXPECT_EQ(top(rows->getItem(0)), 250);
    pull({200, 100}, {0, 190});
    play(0.5);
    EXPECT_EQ(top(rows->getItem(2)), 250);
}

TEST_F(Scrolling, TurningToTheCurrentPageIsReportedButNotDuringTheCall)
{
    EXPECT_EQ(PageView::create()->getCurrentPage(), -1);
    pages(3)->scrollToPage(0);
    EXPECT_EQ(heard(), "");
    frames();
    EXPECT_EQ(heard(), "auto ended");
}

TEST_F(Scrolling, APageTurnsAfterALongWayOrAFastMovement)
{
    PageView* book = pages(3);
    const auto shown = [&] {
        play(0.5);
        EXPECT_EQ(book->getPage(book->getCurrentPage())->getWorldBox(), Rect(0, 0, 600, 400));
        return book->getCurrentPage();
    };
    pull({500, 200}, {-190, 0});
    EXPECT_EQ(shown(), 0);
    EXPECT_EQ(heard(), "ended");
    pull({500, 200}, {-210, 0});
    EXPECT_EQ(shown(), 1);
    EXPECT_EQ(heard(), "ended, auto ended");
    flick({500, 200}, {-80, 0});
    EXPECT_EQ(shown(), 2);
    flick({500, 200}, {-80, 0});
    EXPECT_EQ(shown(), 2);
}
