// A monkey plays the whole game at random, half of the time with a server that misbehaves, and half of the time over a slow connection. The
// seed also determines the first scene and the saved player: MONKEY_SEEDS=84 covers every combination once, and 1000 makes a long run.

#include "account/AuthController.h"
#include "app/power_save/UIEcoModeComponent.h"
#include "battle/stage/BattleStageComponentBase.h"
#include "battle/stage/PlayCounters.h"
#include "desktop/Lessons.h"
#include "desktop/Standing.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/scene/Input.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Font.h"
#include "modes/tower/WorldBossController.h"
#include "net/V2SM.h"
#include "stats/StatManager.h"
#include "tests/PlayerTest.h"
#include "ui/Request.h"
#include "ui/ScreenComponents.h"
#include "ui/UIController.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"

#include <cstdlib>

using namespace engine;
using namespace testing;

namespace {

using Scenes = KorvoSceneController;

constexpr int kRounds = 3;
constexpr int kDeedsInARound = 200;
constexpr std::int64_t kFirstPlayer = 1001;
constexpr int kWorldBoss = 99999101;

struct Start {
    Scenes::SceneType scene;
    const char* way = nullptr;  // the buttons to tap from the stage; without them, the game gets there by itself
    bool isNewPlayer = false;
};
constexpr const char* kByCall = "";  // no button on a player's stage leads there

constexpr Start kStarts[] = {
    {Scenes::Stage},
    {Scenes::Logo},
    {Scenes::BossDungeon, "btn_menu_dungeon btn_dungeon_boss btn_enter \"OK\""},
    {Scenes::BattleLeague, "btn_menu_league btn_action btn_action"},
    {Scenes::Stage, nullptr, true},
    {Scenes::Tower, "btn_menu_dungeon btn_dungeon_tower btn_enter \"OK\""},
    {Scenes::RelicDungeon, "btn_menu_dungeon btn_dungeon_relic btn_enter \"OK\""},
    {Scenes::DailyDungeon, "btn_menu_dungeon btn_dungeon_daily card_28000401 btn_enter \"OK\""},
    {Scenes::TreasureDungeon, "btn_menu_dungeon btn_dungeon_treasure card_24000101 btn_enter"},
    {Scenes::WorldBoss, "btn_enter \"OK\""},
    {Scenes::Download},
    {Scenes::Splash},
    {Scenes::Initialise},
    {Scenes::Loading},
    {Scenes::Prologue, nullptr, true},
    {Scenes::Tutorial, nullptr, true},
    {Scenes::Maintenance},
    {Scenes::Restart, kByCall},
    {Scenes::GameStateCheck, kByCall},
    {Scenes::LanguageChoice},
    {Scenes::Test, kByCall},
};
constexpr int kStartCount = std::size(kStarts);
static_assert(kStartCount % 2 == 1, "each meets both kinds of server");

// Ways from the stage to screens that random taps would rarely find.
constexpr const char* kWays[] = {
    "btn_menu_hero hero_10100501", "btn_menu_party", "btn_menu_shop", "btn_side_inventory", "UIBlackSmith", "UIChallengeBoss",
};

void collectTouchable(Node* node, std::vector<Node*>& found)
{
    if (!node->isVisible()) return;
    if (const auto* widget = dynamic_cast<Widget*>(node); widget && widget->isTouchEnabled()) found.push_back(node);
    for (Node* child : node->getChildren()) collectTouchable(child, found);
}

class Monkey : public PlayerTest, public WithParamInterface<int> {
protected:
    bool isRough() const { return GetParam() % 2 == 1; }
    bool isOnSlowLine() const { return GetParam() % 4 >= 2; }
    const Start& getStart() const { return kStarts[GetParam() % kStartCount]; }

    void begin()
    {
        const Start& start = getStart();
        const bool isLate = (GetParam() / 2 + GetParam() / (2 * kStartCount)) % 2 == 1;
        server().setWelcome({server::savedPlayer(start.isNewPlayer ? "new" : isLate ? "late" : "mid").value()});
        server().common()["Service"]["Maintenance"] = start.scene == Scenes::Maintenance;
        if (isOnSlowLine()) useSlowLine(unsigned(GetParam()));
        launch();
        if (start.scene == Scenes::LanguageChoice) changeScene(start.scene);  // instead of the logo
        const auto isThere = [&] { return sceneType() == start.scene; };
        if (start.way) {
            ASSERT_TRUE(reach(Scenes::Stage) && walk("dismiss"));
            if (!*start.way) changeScene(start.scene);
            for (int tries = 0; *start.way && tries < 5 && !isThere(); ++tries) {
                follow(start);
                playUntil(isThere, 10);  // for slow connections
            }
        }
        desktop::lessons::attend(start.scene == Scenes::Prologue);
        ASSERT_TRUE(pressOnUntil(isThere)) << "scene " << start.scene << " is not reached" << PrintToString(desktop::shownTexts());
        desktop::lessons::attend(start.isNewPlayer);
    }

    void doSomething()
    {
        static constexpr struct {
            int weight;
            const char* name;
            void (Monkey::*perform)();
            bool isRough = false;
        } kRepertoire[] = {
            {12, "goes on", &Monkey::goOn},
            {110, "taps a widget", &Monkey::tapWidget},
            {5, "follows a way", &Monkey::followWay},
            {5, "taps anywhere", &Monkey::tapAnywhere},
            {4, "drags", &Monkey::dragAnywhere},
            {10, "presses back", &Monkey::pressBack},
            {3, "looks away", &Monkey::lookAway},
            {1, "changes the scene", &Monkey::changePlayScene, true},
            {1, "asks, and then changes the scene", &Monkey::askThenChangeScene, true},
            {1, "restarts", &Monkey::restart, true},
            {1, "kills the game", &Monkey::startAgain},
            {1, "saves power", &Monkey::savePower},
            {8, "breaks an answer", &Monkey::breakAnswer, true},
            {1, "upsets the server", &Monkey::upsetServer, true},
            {3, "calms the server", &Monkey::calmServer},
        };
        int total = 0;
        for (const auto& deed : kRepertoire) total += deed.weight;
        int lot = dice_.integer(1, total);
        const auto* deed = std::ranges::find_if(kRepertoire, [&](const auto& each) { return (lot -= each.weight) <= 0; });

        if (!isRough() && isOnStage()) desktop::disagreement(server(), &peaks_);
        diary_ += format("scene %d: %s\n", sceneType(), deed->name);
        if (isRough() || !deed->isRough) (this->*deed->perform)();
        watch(oneOf({0, 1, 1, 2, 5, 15, 30, 60}));
    }

    /// Goes to the stage, like a player who wants to fight. The server works normally again.
    bool findWayToStage()
    {
        calmServer();
        desktop::lessons::attend(false);
        for (int press = 0; press < 800 && !HasFailure(); ++press) {
            if (isOnStage()) return true;
            if (sceneType() > Scenes::Stage && !isLoading() && press % 4 == 0) leave();
            goOn();
            watch(15);
        }
        return false;
    }

    /// Checks that everything open can be closed, and that the fight then continues: nothing may pause it or block touches any longer.
    bool findAStageThatPlays()
    {
        const auto progress = [] {
            return std::pair(Preferences::getInt(PlayCounters::kStagePlayId), Preferences::getInt(PlayCounters::kStageKills.normal));
        };
        bool hasFought = false;
        for (int look = 0; look < 600 && findWayToStage(); ++look) {  // a boss hides the buttons for a while
            if (auto* powerSave = findOnMenu<UIEcoModeComponent>("UIEcoModeComponent"); powerSave && powerSave->isActive())
                powerSave->offEcoMode();
            if (UIController::getInstance()->hasPopups() || shown("BottomMenu") || shown("BossHPBar")) leave();
            const auto before = progress();
            watch(20);
            hasFought = isOnStage() && (hasFought || progress() != before);
            if (hasFought && holds() == 0 && shown("btn_option") && desktop::wouldGetTouch(*shown("btn_option"))) return true;
        }
        return false;
    }

    std::size_t objectsAfterARestart()
    {
        Fonts::clear();  // fonts stay loaded once a screen has used them
        changeScene(Scenes::Restart);
        frames();
        EXPECT_TRUE(findWayToStage()) << lastDeeds() << PrintToString(desktop::shownTexts());
        play(30);                                                                 // until the slowest answer has arrived
        for (int tries = 0; tries < 3 && sceneType() != Scenes::Test; ++tries) {  // the stage may have been changing scenes itself
            changeScene(Scenes::Test);                                            // without a fight, the number of objects doesn't change
            reach(Scenes::Test);
            play(1);
        }
        UIController::getInstance()->allDirectClosePopup();  // a reward for the time away
        frames();
        EXPECT_EQ(sceneType(), Scenes::Test);
        const std::size_t objects = Object::living();
        changeScene(Scenes::Stage);
        EXPECT_TRUE(reach(Scenes::Stage)) << lastDeeds();
        return objects;
    }

    std::string lastDeeds() const { return diary_.substr(std::max<std::size_t>(diary_.size(), 1500) - 1500); }

    std::string diary_;
    desktop::Standing peaks_;

private:
    template <class T>
    T oneOf(std::initializer_list<T> choices)
    {
        return *dice_.pick(choices);
    }
    Vec2 anywhere() { return {dice_.real(0, 720), dice_.real(0, 1280)}; }
    static bool isPlaying() { return Scenes::getInstance()->IsPlayScene(); }

    static bool isBusy() { return !isPlaying() || isLoading() || shown("NetworkError"); }

    static bool isOnStage()
    {
        return sceneType() == Scenes::Stage && Scenes::getInstance()->getPlaySceneType() == Scenes::Stage && !isBusy();
    }

    /// Plays on, and starts the game again if it has quit.
    void watch(int count)
    {
        constexpr double kSecondsToQuit = 2;
        if (shown("btn_quit") || shown("btn_notice_middle") || shown("btn_notice_right")) askedAt_ = Clock::seconds();
        for (int frame = 0; frame < count && !HasFailure(); ++frame) {
            frames();
            if (Director::isEnding()) {
                diary_ += "has quit\n";
                ASSERT_LT(Clock::seconds() - askedAt_, kSecondsToQuit) << "the game ended without a message\n" << lastDeeds();
                startAgain();
            }
            if (sceneType() < Scenes::Prologue) continue;
            ASSERT_NE(playerId(), 0) << lastDeeds();
            ASSERT_NE(StatManager::getStatUIData(STAT::Attack), nullptr) << "no tables\n" << lastDeeds();
            ASSERT_FALSE(shown("btn_restart") && shown("Curtain")) << "the curtain has timed out\n" << lastDeeds();
        }
    }

    // ---- The player, who rarely ends the game.

    void goOn()
    {
        if (isRefused()) return Input::tap(desktop::middleOf(*shown("btn_notice_middle")));
        for (const char* name : {"btn_retry", "btn_restart", "btn_language_en", "btn_close"}) {
            if (const Node* button = shown(name)) return Input::tap(desktop::middleOf(*button));
        }
        desktop::pressThroughBoot();
    }
    void leave()  ///< through the result screen, or the question after the back key
    {
        const auto* question = shown<PopupBasicNotice>("ModeExit");
        if (question) return Input::tap(desktop::middleOf(*question->getButton(ButtonPoint::Right)));
        if (shown("PopupFund")) return back();  // its rows also have such buttons
        for (const char* name : {"btn_receive", "btn_get", "btn_claim"}) {
            if (Node* button = shown(name); button && desktop::wouldGetTouch(*button)) return Input::tap(desktop::middleOf(*button));
        }
        back();
    }
    static bool isRefused() { return sceneType() == Scenes::Splash && shown("btn_notice_middle"); }
    void tapSafely(Vec2 point)
    {
        const Node* quit = shown("btn_quit");
        if (shown("AppClose") || isRefused() || (quit && quit->getWorldBox().contains(point))) return;
        Input::tap(point);
    }
    void tapWidget()
    {
        std::vector<Node*> widgets;
        collectTouchable(scene(), widgets);
        while (Node** widget = dice_.pick(widgets)) {
            if (!desktop::wouldGetTouch(**widget) && dice_.fraction() > 0.01f) {
                std::erase(widgets, +*widget);
                continue;
            }
            diary_ += "  " + (*widget)->getName() + "\n";
            return tapSafely(desktop::middleOf(**widget));
        }
    }
    void closePopups()
    {
        for (int press = 0; press < 4 && UIController::getInstance()->isOpenPopup() && !shown("AppClose"); ++press) {
            back();
            watch(25);
        }
    }
    void tapAlong(std::string_view way)
    {
        for (const std::string& step : split(way, " ")) {
            auto found = desktop::findAllShown(step);
            if (!found.empty() && !desktop::wouldGetTouch(*found.front()) && desktop::scrollTo(*found.front())) {
                watch(20);
                found = desktop::findAllShown(step);
            }
            if (!found.empty()) tapSafely(desktop::middleOf(*found.front()));
            watch(step == "btn_dungeon_treasure" ? 120 : 50);
        }
    }
    void follow(const Start& start)
    {
        closePopups();
        if (start.scene == Scenes::WorldBoss) {
            PopupCreator::createPopup("PopupWorldBoss", WorldBossController::getInstance()->getUIData(kWorldBoss));
            watch(50);
        }
        tapAlong(start.way);
    }
    void followWay()
    {
        if (isBusy()) return;
        const Start& start = kStarts[dice_.integer(0, kStartCount - 1)];
        if (start.way && *start.way && start.scene != Scenes::WorldBoss) return follow(start);
        closePopups();
        tapAlong(kWays[dice_.integer(0, std::size(kWays) - 1)]);
    }
    void tapAnywhere() { tapSafely(anywhere()); }
    void dragAnywhere()  ///< the finger stays down during whatever comes next
    {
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
    void startAgain()
    {
        dragging_ = false;
        relaunch();
    }
    void savePower() { UIEcoModeComponent::start(); }

    // ---- The game's features

    void changePlayScene() { changeScene(Scenes::Stage); }  ///< even where this makes no sense
    void askThenChangeScene()
    {
        if (isPlaying()) ui::request(nullptr, GameServer::V2Type::UserStateRelease, {}, [](int) { changeScene(Scenes::Stage); });
    }
    void restart() { dice_.fraction() < 0.7f ? changeScene(Scenes::Restart) : AuthController::logOut(); }

    // ---- The server

    void breakAnswer()
    {
        const std::string path = oneOf({"", "", "", "", "Release", "/10011", "Infos/"});
        const server::Fault faults[] = {{.path = path, .status = 0},
                                        {.path = path, .status = 503},
                                        {.path = path, .cut = true},
                                        {.path = path, .damaged = true},
                                        {.path = path},
                                        {.path = path}};
        server::Fault fault = faults[dice_.integer(0, std::size(faults) - 1)];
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
    void calmServer()
    {
        server().forgetFaults();
        server().common()["Service"]["Maintenance"] = false;
        if (server().hasPlayer(kFirstPlayer)) server().player(kFirstPlayer)["Blocked"] = server::Json();
    }

    Random dice_{std::uint32_t(GetParam())};
    bool dragging_ = false;
    double askedAt_ = -1e9;  // when there was last a notice that can end the game

    Subscription failures_ = Events::listen(BattleStageComponentBase::kFailed, [this](const Payload&) {
        EXPECT_TRUE(isRough()) << "the stage has given up, although the server works\n" << lastDeeds();
    });
};

TEST_P(Monkey, CannotCrashOrBlockTheGame)
{
    allowWarning("the answer is damaged");
    ASSERT_NO_FATAL_FAILURE(begin());
    std::vector<std::size_t> objects;
    for (int round = 0; round < kRounds && !HasFailure(); ++round) {
        for (int deed = 0; deed < kDeedsInARound && !HasFailure(); ++deed) doSomething();
        const bool found = findAStageThatPlays();
        shot("monkey");
        ASSERT_TRUE(found) << "stuck in scene " << sceneType() << PrintToString(desktop::shownTexts()) << "\n" << lastDeeds();
        const bool hadStaffTools = round == 0 && getStart().scene == Scenes::Test;  // these count ads without the server
        if (!isRough() && !hadStaffTools) {
            // A boss victory counts when its result has been closed.
            for (int look = 0; look < 5 && !desktop::disagreement(server(), &peaks_).empty(); ++look) findAStageThatPlays();
            ASSERT_EQ(desktop::disagreement(server(), &peaks_), "") << lastDeeds();
        }
        objects.push_back(objectsAfterARestart());
    }
    if (HasFailure()) return;
    EXPECT_THAT(objects, Each(Le(objects.front() + 5))) << "a few objects are created only once, by the first screen that needs them";
}

int seeds()
{
    const char* wanted = std::getenv("MONKEY_SEEDS");
    return wanted ? std::atoi(wanted) : 6;
}

INSTANTIATE_TEST_SUITE_P(Seed, Monkey, Range(0, seeds()));

}  // namespace
