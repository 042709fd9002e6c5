// A monkey plays the boot and the scene changes while the server misbehaves. MONKEY_SEEDS=500 makes a long run of it.

#include "account/AuthController.h"
#include "app/EcoModeController.h"
#include "app/UIEcoModeComponent.h"
#include "battle/stage/BattleStageComponentBase.h"
#include "engine/core/Random.h"
#include "engine/scene/Input.h"
#include "engine/text/Font.h"
#include "items/data/UserResourceManager.h"
#include "menu/BottomMenuController.h"
#include "net/V2SM.h"
#include "stats/StatManager.h"
#include "tests/scenes/BootTest.h"
#include "ui/Request.h"
#include "ui/UIController.h"

#include <cstdlib>

using namespace engine;
using namespace testing;

namespace {

using Scenes = KorvoSceneController;

// Up to 4 rounds of 120 deeds make 480 deeds for a seed.
constexpr int kRounds = 4;
constexpr int kDeedsInARound = 120;
// The server may not know this player yet, so hasPlayer is asked before its data is touched.
constexpr std::int64_t kFirstPlayer = 1001;

void collectTouchable(Node* node, std::vector<Node*>& found)
{
    // An invisible node hides its whole branch, so its children are not visited either.
    if (!node->isVisible()) return;
    if (const auto* widget = dynamic_cast<Widget*>(node); widget && widget->isTouchEnabled()) found.push_back(node);
    for (Node* child : node->getChildren()) collectTouchable(child, found);
}

// Rolls deeds from a seeded dice and lets some frames pass after each, while watch checks what
// must hold at any moment. The deeds act as the player, use the game's features or disturb the
// server. After a round the public methods bring the game back to the stage, check that it can be
// played and count the objects alive. The diary lists the deeds and is printed with a failure.
class Monkey : public BootTest, public WithParamInterface<int> {
protected:
    void doSomething()
    {
        static constexpr struct {
            int weight;
            const char* name;
            void (Monkey::*perform)();
        } kRepertoire[] = {
            {30, "goes on", &Monkey::goOn},
            {18, "taps a widget", &Monkey::tapWidget},
            {5, "taps anywhere", &Monkey::tapAnywhere},
            {4, "drags", &Monkey::dragAnywhere},
            {5, "presses back", &Monkey::pressBack},
            {3, "looks away", &Monkey::lookAway},
            {5, "changes the scene", &Monkey::changePlayScene},
            {4, "asks, and then changes the scene", &Monkey::askThenChangeScene},
            {2, "restarts", &Monkey::restart},
            {1, "saves power", &Monkey::savePower},
            {8, "breaks an answer", &Monkey::breakAnswer},
            {2, "upsets the server", &Monkey::upsetServer},
            {3, "calms the server", &Monkey::calmServer},
        };
        int total = 0;
        for (const auto& deed : kRepertoire) total += deed.weight;
        int lot = dice_.integer(1, total);
        // Subtracts weights until the lot is used up. The weights add up to 90; a lot of 50 leaves
        // 20 after the first deed, 2 after the second and -3 after the third, so the monkey taps
        // anywhere. The lambda changes lot, so the deeds must be visited in order and once each.
        const auto* deed = std::ranges::find_if(kRepertoire, [&](const auto& each) { return (lot -= each.weight) <= 0; });

        // Written before the deed is performed, so that a failure inside it finds its name in the
        // diary.
        diary_ += format("scene %d: %s\n", sceneType(), deed->name);
        (this->*deed->perform)();
        // With no frame in between, the next deed hits the game in the middle of this one.
        watch(oneOf({0, 1, 1, 2, 5, 15, 30, 60}));
    }

    /// What a player does who wants to get to the stage, with a server that has come to its senses.
    bool findWayToStage()
    {
        calmServer();
        // At most 400 presses with 15 frames each, so a game that is stuck ends the search after
        // 6000 frames.
        for (int press = 0; press < 400 && !hasEnded(); ++press) {
            // The scene on show and the one the controller believes in must agree; during a change
            // they can differ.
            if (sceneType() == Scenes::Stage && Scenes::getInstance()->getPlaySceneType() == Scenes::Stage && !isLoading()) return true;
            // Scenes behind Stage in the enum are left directly. Those before it belong to the
            // boot, which goOn plays through.
            if (sceneType() > Scenes::Stage && !isLoading()) changeScene(Scenes::Stage);
            goOn();
            watch(15);
        }
        return false;
    }

    /// No hold and no unseen shield is left over.
    void expectAStageThatPlays()
    {
        play(0.3);  // a button that was just tapped is locked
        // The game may be loading or showing an error again, or be saving power. The stage can't
        // be judged then, so the check is left out.
        if (isBusy() || EcoModeController::getInstance()->isOn()) return;
        UIController::getInstance()->allDirectClosePopup();
        BottomMenuController::getInstance()->close();
        // A stage that has reported its own failure may keep its holds; it counts only while it is
        // still the current scene.
        const auto plays = [this] { return holds() == 0 || isBusy() || givenUp_.get() == scene(); };
        EXPECT_TRUE(playUntil(plays, 40)) << diary_;
        UIController::getInstance()->allDirectClosePopup();
        // An invisible shield would swallow this tap, and the popup would not open.
        tap("btn_option");
        EXPECT_TRUE(shown("PopupOption") || isBusy()) << diary_;
    }

    // Takes every count at the same point, after a restart, a visit to the stage and a change to
    // the test scene, so that the rounds can be compared.
    std::size_t objectsAfterARestart()
    {
        Fonts::clear();  // they stay once a screen has used them
        changeScene(Scenes::Restart);
        frames();
        EXPECT_TRUE(findWayToStage()) << diary_;
        play(30);                   // the slowest answer is in
        changeScene(Scenes::Test);  // where no fight makes and drops things
        EXPECT_TRUE(reach(Scenes::Test)) << diary_;
        play(1);
        return Object::living();
    }

    // A failed ASSERT leaves only the function it stands in, so the loops ask here whether to go
    // on.
    bool hasEnded() const { return Director::isEnding() || HasFailure(); }

    std::string diary_;

private:
    template <class T>
    T oneOf(std::initializer_list<T> choices)
    {
        return *dice_.pick(choices);
    }
    Vec2 anywhere() { return {dice_.real(0, 720), dice_.real(0, 1280)}; }
    Scenes::SceneType anyPlayScene()
    {
        // Relies on Stage to Test being one unbroken range of the enum. Stage gets half of the
        // rolls and its share of the rest.
        return dice_.fraction() < 0.5f ? Scenes::Stage : Scenes::SceneType(dice_.integer(Scenes::Stage, Scenes::Test));
    }
    static bool isPlaying() { return Scenes::getInstance()->IsPlayScene(); }

    static bool isBusy() { return !isPlaying() || isLoading() || shown("NetworkError"); }

    void watch(int count)
    {
        for (int frame = 0; frame < count && !hasEnded(); ++frame) {
            frames();
            // Before the prologue there need not be a player or tables yet. From there on, both
            // must be present in every frame.
            if (sceneType() < Scenes::Prologue) continue;
            ASSERT_NE(playerId(), 0) << diary_;
            ASSERT_NE(StatManager::getStatUIData(STAT::Attack), nullptr) << "no tables\n" << diary_;
            ASSERT_GT(UserResourceManager::getInstance()->getUserResCnt(ItemId::Ruby, ItemCategory::Ruby), 0) << diary_;
            ASSERT_FALSE(shown("btn_restart") && shown("Curtain")) << "the curtain has timed out\n" << diary_;
        }
    }

    // ---- The player. It keeps clear of what ends the game.

    void goOn()
    {
        if (isRefused()) return changeScene(Scenes::Restart);
        // One tap per call, and the first button on show in this order gets it.
        for (const char* name : {"btn_retry", "btn_restart", "btn_close"}) {
            if (const Node* button = shown(name)) return Input::tap(desktop::middleOf(*button));
        }
        desktop::pressThroughBoot();
    }
    static bool isRefused() { return sceneType() == Scenes::Splash && shown("btn_notice_middle"); }
    void tapSafely(Vec2 point)
    {
        const Node* quit = shown("btn_quit");
        // A tap that could quit the game is dropped, since the test would end there. A visible
        // quit button blocks only its own box.
        if (shown("AppClose") || isRefused() || (quit && quit->getWorldBox().contains(point))) return;
        Input::tap(point);
    }
    void tapWidget()
    {
        std::vector<Node*> widgets;
        collectTouchable(scene(), widgets);
        if (const auto* widget = dice_.pick(widgets)) tapSafely(desktop::middleOf(**widget));
    }
    void tapAnywhere() { tapSafely(anywhere()); }
    void dragAnywhere()  ///< the finger stays down through whatever comes next
    {
        // Takes turns: the first call puts the finger down, the next one moves and lifts it, with
        // other deeds in between.
        if (std::exchange(dragging_, !dragging_)) {
            const Vec2 point = anywhere();
            Input::touchMoved(1, point);
            return Input::touchEnded(1, point);
        }
        Input::touchBegan(1, anywhere());
    }
    void pressBack() { back(); }
    void lookAway()
    {
        Input::background();
        frames(oneOf({0, 1, 200}));
        Input::foreground();
    }
    void savePower() { UIEcoModeComponent::start(); }

    // ---- The game's features

    void changePlayScene() { changeScene(anyPlayScene()); }  ///< also where it is out of place
    void askThenChangeScene()
    {
        if (isPlaying())
            ui::request(nullptr, GameServer::V2Type::UserStateRelease, {}, [next = anyPlayScene()](int) { changeScene(next); });
    }
    void restart() { dice_.fraction() < 0.7f ? changeScene(Scenes::Restart) : AuthController::logOut(); }

    // ---- The server

    void breakAnswer()
    {
        const std::string path = oneOf({"", "", "", "", "Release", "/10011", "Infos/"});
        // The last two entries only delay the answer, so a third of the rolls test slowness alone.
        const server::Fault faults[] = {{.path = path, .status = 0},
                                        {.path = path, .status = 503},
                                        {.path = path, .cut = true},
                                        {.path = path, .damaged = true},
                                        {.path = path},
                                        {.path = path}};
        server::Fault fault = faults[dice_.integer(0, std::size(faults) - 1)];
        // The longest delay has to stay below the play(30) in objectsAfterARestart, or a late
        // answer would disturb the count.
        fault.delay = oneOf({0.0, 0.1, 0.5, 2.0, 5.0, 25.0});
        server().fail(fault);
    }
    void upsetServer()
    {
        server().dropChannels();
        if (dice_.fraction() < 0.2f) server().common()["Service"]["Maintenance"] = true;
        if (!server().hasPlayer(kFirstPlayer)) return;
        if (dice_.fraction() < 0.2f) server().player(kFirstPlayer)["Blocked"] = "Monkey business";
        if (dice_.fraction() < 0.6f) server().openSession(kFirstPlayer);
    }
    // Takes back the faults, the maintenance and the block. Dropped channels and opened sessions
    // stay as they are; the game has to cope with those itself.
    void calmServer()
    {
        server().forgetFaults();
        server().common()["Service"]["Maintenance"] = false;
        if (server().hasPlayer(kFirstPlayer)) server().player(kFirstPlayer)["Blocked"] = server::Json();
    }

    // The same seed gives the same rolls, which makes a failed run repeatable.
    Random dice_{std::uint32_t(GetParam())};
    bool dragging_ = false;

    Weak<Scene> givenUp_;  // a stage that has told the player that it can't go on
    // Declared after givenUp_ and so destroyed before it: the listener is gone before the member
    // it writes to.
    Subscription failures_ = Events::listen(BattleStageComponentBase::kFailed, [this](const Payload&) { givenUp_ = scene(); });
};

TEST_P(Monkey, CannotCrashTheGameNorHangItNorOpenItWithoutThePlayer)
{
    allowWarning("the answer is damaged");
    launch();
    std::vector<std::size_t> objects;
    for (int round = 0; round < kRounds && !HasFailure(); ++round) {
        for (int deed = 0; deed < kDeedsInARound && !hasEnded(); ++deed) doSomething();
        // Quitting is allowed and leaves nothing to check, so the run is skipped, not failed.
        if (Director::isEnding()) GTEST_SKIP() << "it has found a way to quit";
        const bool found = findWayToStage();
        shot("monkey");
        ASSERT_TRUE(found) << "stuck in scene " << sceneType() << "\n" << diary_;
        expectAStageThatPlays();
        objects.push_back(objectsAfterARestart());
    }
    // The first round is the measure, as it has already filled whatever is kept for good. With
    // 5000 objects there, later rounds may have 5001 but not 5002.
    EXPECT_THAT(objects, Each(Le(objects.front() + 1))) << "the count sways by one, but must not grow";
}

int seeds()
{
    const char* wanted = std::getenv("MONKEY_SEEDS");
    // atoi turns text that is not a number into 0, which leaves no seed to run.
    return wanted ? std::atoi(wanted) : 4;
}

// Four seeds are 0 to 3, and the number at the end of a test's name is its seed, so a filter on
// that name repeats one run.
INSTANTIATE_TEST_SUITE_P(Seed, Monkey, Range(0, seeds()));

}  // namespace
