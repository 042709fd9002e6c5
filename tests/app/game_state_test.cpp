#include "app/GameController.h"
#include "app/PlayerPrefs.h"
#include "app/TimeEventComponent.h"
#include "engine/net/Http.h"
#include "foundation/FindComponent.h"
#include "tests/PlayScreenTest.h"

using namespace engine;

namespace {

class Play : public PlayScreenTest, public GamePlayDelegate {
protected:
    void GamePlayState(bool ready) override { told += ready ? "ready " : "wait "; }

    GameController& game = *GameController::getInstance();
    std::string told;
};

TEST_F(Play, StandsStillUntilEveryHoldIsReleased)
{
    game.holdPlay();
    game.holdPlay();
    game.releasePlay();
    EXPECT_TRUE(game.isPlayHeld());
    game.releasePlay(5);
    game.holdPlay();
    EXPECT_EQ(game.getGameState(GameState::Held), 1);

    game.setGameState(GameState::Running, 0);
    game.setGameState(GameState::Running, 1);
    EXPECT_TRUE(game.isClosing());
}

TEST_F(Play, BeginsAQuarterSecondAfterTheLastFighterIsReady)
{
    game.addGamePlayDelegate(this);
    game.addGamePlayDelegate(this);
    game.addWaitObjectCnt(2);
    game.addWaitObjectCnt(1);
    for (int i = 0; i < 2; ++i) game.onReadyObject(nullptr);
    EXPECT_EQ(told, "wait ");
    for (int i = 0; i < 2; ++i) game.onReadyObject(nullptr);
    EXPECT_EQ(told, "wait ready ");
    play(0.2);
    EXPECT_TRUE(game.isPlayHeld());
    play(0.1);
    EXPECT_FALSE(game.isPlayHeld());
}

TEST_F(Play, WaitsAgainInASceneThatBeganDuringAWait)
{
    game.addWaitObjectCnt(3);
    game.initGameState();
    game.holdPlay();  // a popup
    game.addWaitObjectCnt(1);
    game.onReadyObject(nullptr);
    play(1);
    EXPECT_EQ(game.getGameState(GameState::Held), 1);
}

TEST_F(Play, CountsItsTimeOnlyWhileItRunsAndGoesOnInTheNextScene)
{
    auto* clock = FindComponent::find<TimeEventComponent>(scene(), "TimeEventComponent");
    play(1);
    clock->startPlayTime();
    play(2);
    game.holdPlay();
    play(5);
    clock->savePlayTime();

    enter(KorvoSceneController::Tower);
    EXPECT_NEAR(FindComponent::find<TimeEventComponent>(scene(), "TimeEventComponent")->getPlayTime(), 2, 0.001);
}

TEST_F(Play, ReportsOnlyAnOpenSessionWhenForcedBackToTheStage)
{
    signIn();
    listenTo({"show.ingame.loading", "hide.ingame.loading"});
    FindComponent::find<TimeEventComponent>(scene(), "TimeEventComponent")->startPlayTime();
    play(1);
    game.forceMoveStageScene();
    EXPECT_THAT(events(), testing::IsEmpty());
    EXPECT_NEAR(PlayerPrefs::getInstance()->getForKey("local.save.playtime", 0.f), 1, 0.02);

    PlayerPrefs::getInstance()->setForKey("local.save.stage.play.id", 77);
    game.forceMoveStageScene();
    ASSERT_TRUE(playUntil([] { return engine::HttpClient::pending() == 0; }));
    EXPECT_THAT(events(), testing::ElementsAre("show.ingame.loading", "hide.ingame.loading"));
}

struct Ticker final : TimeEventDelegate {
    void timeUpdate(float) override
    {
        ++ticks;
        atTick();
    }

    int ticks = 0;
    Callback<void()> atTick;
};

class TimeEvents : public GameTest {
protected:
    TimeEvents() { frame(); }

    void frame()
    {
        events.update(0.1f);
        events.basicUpdate(0.1f);
    }

    TimeEventManager& events = *TimeEventManager::getInstance();
    Ticker a, b, c;
};

TEST_F(TimeEvents, OfPlayStopWhileItIsHeldAndANewDelegateCostsOnePass)
{
    events.setDelegate(&a);
    events.setBasicDelegate(&b);
    frame();
    EXPECT_EQ(std::pair(a.ticks, b.ticks), std::pair(0, 1));

    events.setDelegate(&a);
    events.removeDelegate(&c);
    frame();
    GameController::getInstance()->holdPlay();
    frame();
    EXPECT_EQ(std::pair(a.ticks, b.ticks), std::pair(1, 3));
}

TEST_F(TimeEvents, EndTheirPassWhenADelegateIsRemovedOrDestroyed)
{
    auto passing = std::make_unique<Ticker>();
    for (auto* ticker : {&a, &b, &c, passing.get()}) events.setBasicDelegate(ticker);
    passing.reset();
    frame();

    b.atTick = [&] { events.removeBasicDelegate(&b); };
    frame();
    EXPECT_EQ(std::tuple(a.ticks, b.ticks, c.ticks), std::tuple(1, 1, 0));
    frame();
    EXPECT_EQ(std::tuple(a.ticks, b.ticks, c.ticks), std::tuple(2, 1, 1));
}

}  // namespace
