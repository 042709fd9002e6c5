/*
 * Checks touch gestures from raw input up to the events they cause. Small helpers press, move and
 * lift a finger and run frames after each step, so the listeners have reacted before the next one.
 * The tests build on each other: first the swipe layer and the gesture listener, then dragging
 * inside a scroll view, then the touch component of the whole screen. Events and log texts are
 * emptied between steps, so each check sees only what happened since the last one.
 */
#include "app/GameController.h"
#include "battle/stage/StageController.h"
#include "engine/core/Clock.h"
#include "engine/scene/Input.h"
#include "engine/ui/ScrollView.h"
#include "foundation/EventListenerDragTouch.h"
#include "foundation/FindComponent.h"
#include "foundation/GestureEventLayer.h"
#include "menu/BottomMenuController.h"
#include "tests/PlayScreenTest.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A shared starting point, so that swipes can be given as a mere offset and a lift without
// arguments ends where the press began.
constexpr Vec2 kStart = {300, 400};

void press(Vec2 point = kStart, int finger = 0)
{
    Input::touchBegan(finger, point);
    EngineTest::frames();
}

void move(Vec2 point, int finger = 0)
{
    Input::touchMoved(finger, point);
    EngineTest::frames();
}

void lift(Vec2 point = kStart, int finger = 0)
{
    Input::touchEnded(finger, point);
    EngineTest::frames();
}

void swipe(Vec2 way)
{
    press();
    move(kStart + way);
    lift(kStart + way);
}

using Gestures = PlayScreenTest;

TEST_F(Gestures, SwipesTakeTheDirectionOfTheLongerSideWhilePlayRuns)
{
    add(GestureEventLayer::create());
    listenTo({"swipe.up", "swipe.down", "swipe.left", "swipe.right"});
    // Positive y is up. A lead of 0.3 is enough for {79.9, 80.2} to go up, and the six swipes
    // yield only five events.
    for (const Vec2 way : {Vec2{80, 79}, {79.9f, 80.2f}, {-76, 10}, {10, -76}, {75.9f, 0}, {80.1f, 80.9f}}) swipe(way);
    EXPECT_THAT(events(), ElementsAre("swipe.right", "swipe.up", "swipe.left", "swipe.down", "swipe.right"));

    GameController::getInstance()->holdPlay();
    swipe({200, 0});
    EXPECT_THAT(events(), IsEmpty());
}

TEST_F(Gestures, ATouchCountsAsOneGestureAndOnlyOneFingerCounts)
{
    std::string log;
    const Hold<EventListenerGesture> listener = EventListenerGesture::create();
    listener->onGestureTap = [&](Vec2) { log += "tap "; };
    listener->onLongTap = [&](Vec2) { log += "long "; };
    listener->onLongTapEnd = [&](Vec2) { log += "end "; };
    listener->onSwipe = [&](auto) { log += "swipe "; };
    listener->setLongTapThreshouldSeconds(0.5f);
    // A threshold of 0 is ignored: the 0.5 set before still holds, or the first 0.3 seconds would
    // already log a long tap.
    listener->setLongTapThreshouldSeconds(0);
    listener->attach(scene());

    press();
    // Moving the wall clock by an hour must not count as holding the finger.
    Clock::setUnixTime(kStartTime + 3600);
    play(0.3);
    // A second finger makes a long way while the first one rests, and neither a swipe nor a tap
    // may come from it.
    press({10, 10}, 1);
    move({200, 10}, 1);
    lift({200, 10}, 1);
    EXPECT_EQ(log, "");
    play(1);
    // The touch already counts as a long tap, so this way of 300 is not reported as a swipe as
    // well.
    move({600, 400});
    lift();
    EXPECT_EQ(std::exchange(log, {}), "long end ");

    press();
    // A cancelled touch must leave no timer running; otherwise the next second would log a long
    // tap.
    Input::touchCancelled(0);
    play(1);
    tap(kStart);
    swipe({50, 0});
    EXPECT_EQ(log, "tap swipe ");
}

// Puts a drag listener on a scroll view 500 high whose lower edge is at y = 100. Callbacks write
// to one log, so the tests can check their order.
class DragInGrid : public EngineTest {
protected:
    DragInGrid()
    {
        view->setContentSize({600, 500});
        view->setAnchorPoint({0, 0});
        view->setPosition(0, 100);
        view->setSwallowTouches(false);
        listener->setScrollView(view);
        listener->onPress = [this](Vec2) { listener->setTouchStartTimeNow(true); };
        listener->onDragStart = [this] { log += "start "; };
        listener->onDragMove = [this](Vec2) { log += "move "; };
        listener->onTap = [this](Vec2) { log += "tap "; };
        listener->onCancel = [this](Vec2) { log += "cancel "; };
        listener->attach(view);
    }

    ScrollView* view = add(ScrollView::create());
    // Members are initialized before the constructor's body runs, which is why the body can
    // already use the view and the listener.
    Hold<EventListenerDragTouch> listener = EventListenerDragTouch::create();
    std::string log;
};

TEST_F(DragInGrid, BeginsOnlyAfterTheFingerHasRested)
{
    tap(kStart);
    press();
    // The finger leaves before it has rested, so this touch is neither a drag nor a tap, however
    // long it stays down afterwards.
    move(kStart + Vec2{0, 51});
    play(0.5);
    lift();
    EXPECT_EQ(std::exchange(log, {}), "tap ");

    press();
    play(0.15);
    move({500, 400});
    // During a drag the view takes no touches, so it cannot scroll along with the finger; ending
    // or cancelling has to enable it again.
    EXPECT_FALSE(view->isTouchEnabled());
    Input::touchCancelled(0);
    frames();
    EXPECT_EQ(log, "start move cancel ");
    EXPECT_TRUE(view->isTouchEnabled());
}

TEST_F(DragInGrid, ReleasesTheViewWhenASecondFingerTouches)
{
    press();
    play(0.15);
    ASSERT_FALSE(view->isTouchEnabled());
    // The second finger comes while the view is disabled. If the drag were forgotten without
    // cleaning up, the grid could not be scrolled any more.
    press({100, 300}, 1);
    lift({100, 300}, 1);
    lift();
    EXPECT_TRUE(view->isTouchEnabled());
}

TEST_F(DragInGrid, ScrollsOnAtTheEdges)
{
    using enum EventListenerDragTouch::AutoScroll;
    press();
    play(0.15);
    // Heights are relative to the view. Scrolling starts within 50 of an edge, inside or outside:
    // 450 and 550 belong to the upper edge at 500, but 550.5 does not.
    for (const auto& [y, way] : {std::pair{550.f, ToTop}, {450, ToTop}, {550.5f, None}, {250, None}, {50, ToBottom}, {-50, ToBottom}}) {
        move({300, 100 + y});
        EXPECT_EQ(listener->onAutoScrolling(), way != None) << y;
        EXPECT_EQ(listener->getAutoScroll(), way) << y;
        // The finger itself counts only inside the view, so at 550 the view scrolls on although
        // touch events are disabled.
        EXPECT_EQ(listener->enabledTouchEvent(), y >= 0 && y <= 500) << y;
    }
}

class ScreenTouch : public PlayScreenTest {
protected:
    ScreenTouch() { FindComponent::create(scene(), "UIScreenTouch"); }

    // Counts visible nodes only, because finished sparkles stay as hidden children for later use.
    static std::size_t sparkles() { return std::ranges::count_if(shown("UIEffectTouch")->getChildren(), &Node::isVisible); }
};

TEST_F(ScreenTouch, ReportsTapsOnTheFieldButAttacksOnlyWhilePlayRuns)
{
    listenTo({"stage.touch", "touch.event.message", "swipe.up"});
    tap(kStart);
    EXPECT_THAT(events(), ElementsAre("stage.touch", "touch.event.message"));

    GameController::getInstance()->holdPlay();
    swipe({0, 100});
    // While play is held, swipes and stage touches still arrive, but the message that followed the
    // tap above does not.
    EXPECT_THAT(events(), ElementsAre("swipe.up", "stage.touch"));

    // Lets the earlier sparkles finish, so the single one counted below belongs to the swipe made
    // while touch is disabled. Disabling stops the events, not the effect.
    play(1);
    Events::send("screen.touch.disabled");
    swipe({0, 100});
    EXPECT_THAT(events(), IsEmpty());
    EXPECT_EQ(sparkles(), 1u);

    Events::send("screen.touch.enabled");
    swipe({0, 100});
    EXPECT_THAT(events(), ElementsAre("swipe.up", "stage.touch"));
}

TEST_F(ScreenTouch, SparklesUnderEveryFingerAndReusesFinishedSparkles)
{
    for (int round = 0; round < 2; ++round) {
        // Eleven taps without a pause need eleven sparkles at once; the last, with i = 10, is at
        // {600, 1000}.
        for (int i = 0; i < 11; ++i) tap(Vec2{60.f * i, 100.f * i});
        EXPECT_EQ(sparkles(), 11u);
        EXPECT_EQ(shown("touch.effect.anim10")->toWorld({}), (Vec2{600, 1000}));
        shot("screen_touch");
        play(1);
        EXPECT_EQ(sparkles(), 0u);
    }
    // After 22 taps there are still only eleven nodes, so the second round created none.
    EXPECT_EQ(shown("UIEffectTouch")->getChildren().size(), 11u);
}

TEST_F(ScreenTouch, SwipesOnlyWhereTheInterfaceMayBeHidden)
{
    using Scenes = KorvoSceneController;
    listenTo({"swipe.down"});
    // Fetching the events also empties them, so each call reports on its own swipe alone.
    const auto swipes = [this] {
        swipe({0, -100});
        return !events().empty();
    };
    for (const auto type : {Scenes::BossDungeon, Scenes::RelicDungeon, Scenes::DailyDungeon, Scenes::BattleLeague}) {
        Scenes::getInstance()->setPlaySceneType(type);
        EXPECT_FALSE(swipes()) << type;
    }
    // Stage comes last on purpose: it allows swiping, so the refusals below can only come from the
    // open menu and the relay boss.
    for (const auto type : {Scenes::TreasureDungeon, Scenes::Tower, Scenes::WorldBoss, Scenes::Stage}) {
        Scenes::getInstance()->setPlaySceneType(type);
        EXPECT_TRUE(swipes()) << type;
    }
    BottomMenuController::getInstance()->setBottomMenu(20000);
    EXPECT_FALSE(swipes());
    // Closes the menu again, so that the next refusal is due to the relay boss alone.
    BottomMenuController::getInstance()->setBottomMenu(BottomMenuController::kNone);
    StageController::getInstance()->setStageRelayBoss(true);
    EXPECT_FALSE(swipes());
}

TEST_F(ScreenTouch, SendsNothingAfterItIsRemoved)
{
    // Starts a sparkle before the removal, so the test also covers an effect that is still running
    // when its component goes away.
    tap(kStart);
    listenTo({"stage.touch", "swipe.up"});
    scene()->removeComponent("UIScreenTouch");
    play(1);
    swipe({0, 100});
    EXPECT_THAT(events(), IsEmpty());
    EXPECT_EQ(sparkles(), 0u);
}

}  // namespace
