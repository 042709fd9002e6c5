/*
 * Boots the whole game against the desktop's server and disturbs it on the way with refusals, lost
 * connections, damaged answers, maintenance and restarts. A test arranges the server and the phone
 * first and then presses on until a scene or a control is there, because a boot request that has
 * already gone out would miss the arrangement. Boot tests launch by themselves, while Interruption
 * tests begin on the stage with an empty road. The road, the requests and the messages keep
 * growing during a test, so one that judges a single stretch clears them or compares counts.
 */
#include "account/AuthController.h"
#include "app/PlayerPrefs.h"
#include "engine/host/Host.h"
#include "engine/scene/Input.h"
#include "items/data/UserResourceManager.h"
#include "net/QXServerManager.h"
#include "net/RequestOrder.h"
#include "net/V2SM.h"
#include "scenes/boot/KorvoGameServiceComponent.h"
#include "tests/FullDisk.h"
#include "tests/RefusingServer.h"

using namespace engine;
using namespace testing;
using GameServer::V2Type;

namespace {

using Scenes = KorvoSceneController;

class Boot : public BootTest {
protected:
    // The object becomes text here, so a different service needs another call, as in
    // StopsDuringMaintenance.
    void setService(const server::Json& service) { server().answer({"POST", "/local/service", service.text()}); }
};

TEST_F(Boot, LeadsANewPlayerThroughThePrologueAndAKnownOnePastIt)
{
    std::vector<bool> toldAsNew;
    // The second argument tells whether the player is new: true for the first boot below, false
    // for the one after the restart.
    phone().set(Host::Activity, "postSdkEvent", [&](const HostArguments& arguments) {
        toldAsNew.push_back(std::get<bool>(arguments[1]));
        return 0;
    });

    launch();
    ASSERT_TRUE(reach(Scenes::Stage));
    EXPECT_THAT(road, ElementsAre(Scenes::Logo, Scenes::Download, Scenes::Splash, Scenes::Initialise, Scenes::Prologue, Scenes::Tutorial,
                                  Scenes::Loading, Scenes::Stage));
    EXPECT_EQ(GameServer::V2HttpSession::getInstance()->getNickname(), "Player1001");
    EXPECT_EQ(UserResourceManager::getInstance()->getUserResCnt(ItemId::Ruby, ItemCategory::Ruby), 300);
    EXPECT_EQ(holds(), 0);
    EXPECT_THAT(messages, ElementsAre(HasSubstr("10007")));

    server().player(playerId())["Nickname"] = "Mira";
    // One finished tutorial is enough to make the player a known one, so the second road has
    // neither Prologue nor Tutorial.
    server().player(playerId())["Done"]["Tutorials"]["41000001"] = 1;  // the first one
    road.clear();
    changeScene(Scenes::Restart);
    // The restart needs a frame to begin. reach looks before it plays, so it could otherwise find
    // the old stage and succeed at once.
    frames();
    // The restart has dropped the session, and the id stays 0 until the next login.
    EXPECT_EQ(playerId(), 0);
    ASSERT_TRUE(reach(Scenes::Stage));
    EXPECT_THAT(road, ElementsAre(Scenes::Restart, Scenes::Splash, Scenes::Initialise, Scenes::Loading, Scenes::Stage));
    EXPECT_EQ(GameServer::V2HttpSession::getInstance()->getNickname(), "Mira");
    EXPECT_FALSE(GameController::getInstance()->getRestarted()) << "the first play has used it up";
    EXPECT_THAT(toldAsNew, ElementsAre(true, false));
    EXPECT_THAT(warnings(), IsEmpty());
}

TEST_F(Boot, AllowsNoLoginWithoutAgreement)
{
    int logins = 0;
    phone().set(Host::Activity, "loginSDK", [&](const HostArguments&) { return ++logins; });
    const auto tick = [](std::string_view row) {
        tap(shown(row)->getChild("btn_agree"));
        play(0.3);
    };
    launch();
    // Not reach or reachShown, because these accept the terms and log in by themselves, which
    // would spoil the steps and the count below.
    ASSERT_TRUE(playUntilShown("Terms"));

    tap("btn_age_limit");
    EXPECT_FALSE(shown("PopupAgeLimit")) << "the terms cover the screen";
    // Each tick turns a row over. Privacy goes on and off again, then service goes on, which
    // leaves one of two and no agreement; the fourth tick completes the pair and closes the terms.
    tick("row_privacy");
    tick("row_privacy");
    tick("row_service");
    EXPECT_FALSE(PlayerPrefs::getInstance()->getForKey("isTermsAgreed", false));
    tick("row_privacy");
    EXPECT_FALSE(shown("Terms"));
    EXPECT_TRUE(shown("row_protocol")->getChild("icon")->isVisible()) << "nobody is asked twice";

    // The row was on, so this tick withdraws the agreement and the login button must do nothing
    // until the next tick restores it.
    tick("row_protocol");
    tap("btn_login");
    EXPECT_EQ(logins, 0);
    tick("row_protocol");
    tap("btn_login");
    EXPECT_EQ(logins, 1);

    changeScene(Scenes::Restart);
    frames();
    ASSERT_TRUE(playUntilShown("btn_login"));
    EXPECT_FALSE(shown("Terms"));
    tap("btn_login");
    EXPECT_EQ(logins, 2) << "both agreements are kept";
}

TEST_F(Boot, EndsForAPlayerWhoRefusesTheTerms)
{
    launch();
    ASSERT_TRUE(playUntilShown("Terms"));
    tap("btn_quit");
    EXPECT_TRUE(Director::isEnding());
}

TEST_F(Boot, EndsOnAFullPhoneAndSaysWhy)
{
    allowWarning("could not write");
    allowWarning("could not make a working copy");
    // Has to exist before the launch and until the end of the test, as the tables are written
    // during the boot.
    const FullDisk full(100'000);  // the tables need more
    launch();
    ASSERT_TRUE(reachShown("SceneNotice"));
    EXPECT_THAT(textOf("lbl_body"), HasSubstr("free some storage"));
    tap("btn_quit");
    EXPECT_TRUE(Director::isEnding());
}

using RefusedLogin = RefusingServer;

TEST_F(RefusedLogin, EndsTheGameWhenThePlayerHasReadWhy)
{
    refuseNext("Infos/Login", server::NotFinished);
    launch();
    ASSERT_TRUE(reachShown("PopupBasicNotice"));
    // A second passes with the notice open, to show that the game waits for the player's OK before
    // it ends.
    play(1);
    EXPECT_FALSE(Director::isEnding());
    walk("tap \"OK\"");
    EXPECT_TRUE(Director::isEnding());
}

TEST_F(Boot, WaitsForAConnectionAtEveryStep)
{
    // In the order in which the boot needs them, since the loop below waits for one error after
    // the other. Each path comes with the scene that must stay while it fails.
    const std::pair<const char*, int> steps[] = {
        {"/10001", Scenes::Logo}, {"AppVersions", Scenes::Logo}, {"Infos/Login", Scenes::Splash}, {"/10011", Scenes::Initialise}};
    // Two failures mean three attempts: the boot's own and the first retry fail, and the second
    // retry gets through to the next step.
    for (const auto& [path, type] : steps) server().fail({.path = path, .times = 2, .status = 0});

    launch();
    for (const auto& [path, type] : steps) {
        ASSERT_TRUE(reachShown("NetworkError")) << path;
        EXPECT_EQ(sceneType(), type) << path;
        shot("no_connection");
        for (int failure = 0; failure < 2; ++failure) {
            requests.clear();
            tap("btn_retry");
            // A retry waits about 2 seconds before it sends: nothing has gone out after 1.9, and
            // exactly one request after 2.1.
            play(1.9);
            shot("retrying");
            EXPECT_FALSE(shown("btn_retry"));
            EXPECT_THAT(requests, Not(Contains(HasSubstr(path))));
            play(0.2);
            EXPECT_THAT(requests, Contains(HasSubstr(path)).Times(1));
        }
    }
    EXPECT_TRUE(reach(Scenes::Stage));
    EXPECT_FALSE(shown("NetworkError"));
}

TEST_F(Boot, ShowsThatASlowLoginIsInProgress)
{
    server().fail({.path = "Infos/Login", .delay = 3});
    launch();
    ASSERT_TRUE(reachShown("UIInGameLoading"));
    // Still within the 3 seconds that the answer takes, so the indicator must not have gone away
    // early.
    play(2);
    EXPECT_TRUE(shown("UIInGameLoading"));
    EXPECT_TRUE(reach(Scenes::Stage));
}

TEST_F(Boot, DoesNotOpenTheGameWithoutThePlayersSnapshot)
{
    allowWarning("the answer is damaged");
    server().fail({.path = "/10011", .times = 2, .damaged = true});
    launch();
    for (int failure = 0; failure < 2; ++failure) {
        ASSERT_TRUE(reachShown("btn_retry"));
        // Without a tap the game must neither go on by itself nor receive anything on the push
        // channel.
        play(5);
        shot("no_snapshot");
        EXPECT_EQ(sceneType(), Scenes::Initialise);
        EXPECT_THAT(messages, IsEmpty());
        tap("btn_retry");
    }
    EXPECT_TRUE(reach(Scenes::Stage));
}

TEST_F(Boot, GoesOnWhenALessImportantRequestFails)
{
    allowWarning("the answer is damaged");
    server().fail({.path = "Requests/Time", .status = 0});
    // A damaged answer is tolerated here, although a missing connection for the same request makes
    // the boot wait in WaitsForAConnectionAtEveryStep.
    server().fail({.path = "AppVersions", .damaged = true});
    server().fail({.path = "Nicknames", .damaged = true});
    launch();
    EXPECT_TRUE(reach(Scenes::Stage));
}

/// With a code that ends a request without an answer.
TEST_F(Boot, GoesOnWhenALessImportantRequestIsUnansweredAndRepeatsTheOthers)
{
    std::set<std::string> silenced = {"/10001?", "/10013?", "/10011?"};
    auto functions = desktop::localServer(server());
    // The old function is copied into the capture before the assignment replaces it; a reference
    // to it would make the new one call itself.
    functions.answer = [&, answer = functions.answer](const HttpRequest& request) {
        const auto isAmong = [&](const std::string& path) { return request.address.find(path) != std::string::npos; };
        // The match is erased, so only the first request for each of these paths is silenced and
        // its retry gets the real answer.
        const bool isNeeded = std::erase_if(silenced, isAmong) > 0;
        // During Initialise everything but the snapshot stays unanswered, however often it is
        // sent.
        const bool isLesser = sceneType() == Scenes::Initialise && !isAmong("/10011?");
        // The server carries out the request before the body is replaced, so only the game is left
        // without the result.
        LocalAnswer reply = answer(request);
        if (isNeeded || isLesser) reply.answer.body = R"({"RequestMethod":"test","ResultCode":3008,"ResultReference":null})";
        return reply;
    };
    // Takes the place of the recording transport of the fixture, so requests and messages stay
    // empty in this test.
    Transport::use(std::make_unique<LocalTransport>(functions));
    launch();
    // One stop for each silenced path: /10001 in Logo, /10013 in Download and /10011 in
    // Initialise.
    for (const int scene : {Scenes::Logo, Scenes::Download, Scenes::Initialise}) {
        ASSERT_TRUE(reachShown("btn_retry"));
        EXPECT_EQ(sceneType(), scene);
        tap("btn_retry");
    }
    EXPECT_TRUE(reach(Scenes::Stage));
    relaunch();
    EXPECT_TRUE(reach(Scenes::Stage)) << "ending the old play is a less important request too";
}

/// A phone may keep the process of a game that was quit.
TEST_F(Boot, ForgetsAGameThatHasEndedInTheSameProcessAndItsPendingRequests)
{
    useSlowLine(1);
    launch();
    ASSERT_TRUE(reach(Scenes::Stage));
    // Makes sure that a change is still waiting when the game closes; otherwise the second launch
    // would have nothing to forget.
    ASSERT_TRUE(playUntil([] { return RequestOrder::getInstance()->hasChange(); }));
    Scenes::closeApp();
    EXPECT_FALSE(Director::tick());
    launch();
    EXPECT_TRUE(reach(Scenes::Stage));
}

TEST_F(Boot, StopsDuringMaintenance)
{
    setService({{"Maintenance", true}, {"StopMessage", "Back at 14:00."}});
    launch();
    ASSERT_TRUE(reach(Scenes::Maintenance));
    shot("maintenance");
    EXPECT_THAT(textOf("lbl_body"), AllOf(HasSubstr("maintenance"), HasSubstr("Back at 14:00.")));
    tap("btn_community");
    EXPECT_THAT(opened, HasSubstr("community"));

    tap("btn_restart");
    // Logo has to be seen first. The old maintenance scene may still be running, and the next line
    // alone would accept it without a new question to the server.
    ASSERT_TRUE(reach(Scenes::Logo));
    ASSERT_TRUE(reach(Scenes::Maintenance));
    EXPECT_THAT(requests, Not(Contains(HasSubstr("Session"))));

    setService({{"Maintenance", true}, {"Master", true}});
    tap("btn_restart");
    EXPECT_TRUE(reach(Scenes::Stage)) << "staff may pass";
}

TEST_F(Boot, DoesNotTakeADamagedAnswerForAnOpenGate)
{
    allowWarning("the answer is damaged");
    setService({{"Maintenance", true}});
    // Damaged once only, so the retry reads the intact answer and learns of the maintenance.
    server().fail({.path = "/10001", .damaged = true});
    launch();
    ASSERT_TRUE(reachShown("btn_retry"));
    EXPECT_EQ(sceneType(), Scenes::Logo);

    tap("btn_retry");
    EXPECT_TRUE(reach(Scenes::Maintenance));
}

TEST_F(Boot, StopsAVersionThatIsTooOld)
{
    // Master lets staff pass the maintenance but not this limit. The game's own version lies below
    // 1.0.1, yet meets the limit of 1.0.0 in the next test.
    setService({{"LimitVersion", "1.0.1"}, {"Master", true}});
    launch();
    ASSERT_TRUE(reach(Scenes::Maintenance));
    shot("old_version");
    tap("btn_update");
    EXPECT_THAT(opened, HasSubstr("store"));
    // Opening the store is no way past the limit: the scene must still be there afterwards.
    play(5);
    EXPECT_EQ(sceneType(), Scenes::Maintenance);
    tap("btn_quit");
    EXPECT_TRUE(Director::isEnding());
}

TEST_F(Boot, OffersARecommendedVersionAndTakesNoForAnAnswer)
{
    // The limit is met and only the recommendation is newer, so the player gets an offer with a
    // way to decline it.
    setService({{"LimitVersion", "1.0.0"}, {"RecommendedVersion", "1.2"}});
    launch();
    play(5);
    shot("new_version");
    tap("btn_update");
    EXPECT_THAT(opened, HasSubstr("store"));
    EXPECT_EQ(sceneType(), Scenes::Logo);
    tap("btn_later");
    EXPECT_TRUE(reach(Scenes::Stage));
}

TEST(Versions, AreComparedNumberByNumber)
{
    const auto isOlder = KorvoGameServiceComponent::isOlder;
    // The second number decides, 9 against 10, although 5000 is more than 1000 and "1.9" sorts
    // after "1.10" as text. A number that is left out counts as 0, so 1.2 is older than 1.2.1 but
    // equal to 1.2.0. No version is older than an empty one.
    EXPECT_TRUE(isOlder("1.9.5000", "1.10.1000"));
    EXPECT_TRUE(isOlder("1.2", "1.2.1"));
    EXPECT_FALSE(isOlder("1.2", "1.2.0"));
    EXPECT_FALSE(isOlder("2.0", "1.99"));
    EXPECT_FALSE(isOlder("1.0", ""));
}

TEST_F(Boot, ContinuesInTheChosenLanguage)
{
    launch();
    changeScene(Scenes::LanguageChoice);
    frames();
    shot("languages");
    tap("btn_language_ko");
    // The condition is checked on each frame before a press, so this stops at the login button
    // without pressing it.
    ASSERT_TRUE(reachShown("btn_login"));
    EXPECT_EQ(textOf("lbl_login"), "게임 시작");
}

using Interruption = StageTest;

TEST_F(Interruption, ABlockedPlayerReadsWhyAndStaysOut)
{
    server().player(playerId())["Blocked"] = "Trading accounts";
    // The request only gives the server an occasion to report the block. Its callback belongs to a
    // play that is over and must not run.
    V2SM::getInstance()->send(V2Type::UserStateRelease, [](int) { FAIL(); });
    for (const char* where : {"in play", "at the login"}) {
        ASSERT_TRUE(reach(Scenes::GameStateCheck)) << where;
        shot("blocked");
        EXPECT_THAT(textOf("lbl_body"), HasSubstr("Trading accounts")) << where;
        tap("btn_restart");
        // Lets the restart begin, so that the second round meets the notice from the login and not
        // the one still on the screen.
        frames();
    }
    EXPECT_THAT(road, Not(Contains(Scenes::Initialise)));
}

TEST_F(Interruption, ALostSessionOverridesASceneChangeSaysWhyAndLeadsToANewLogin)
{
    // Kept because playerId() falls back to 0 at a restart, and because the new login must lead to
    // the same player.
    const auto player = playerId();
    const std::pair<const char*, std::function<void()>> causes[] = {
        {"opened on another device", [&] { server().openSession(player); }},
        {"session has ended", [&] { server().player(player).erase("Session"); }},
    };
    for (const auto& [words, endSession] : causes) {
        endSession();
        // The change to the tower is asked for before the request reveals the lost session, and
        // the notice must still win.
        changeScene(Scenes::Tower);
        V2SM::getInstance()->send(V2Type::UserStateRelease, [](int) { FAIL(); });
        play(3);
        ASSERT_EQ(sceneType(), Scenes::GameStateCheck);
        shot(words);
        EXPECT_THAT(textOf("lbl_body"), HasSubstr(words));

        tap("btn_restart");
        ASSERT_TRUE(reach(Scenes::Stage));
        EXPECT_EQ(playerId(), player);
        EXPECT_EQ(QXServerManager::getInstance()->serverState, ServerNormal);
    }
}

TEST_F(Interruption, TheGameWorksAgainAfterALogoutWhileItWasClosing)
{
    GameController::getInstance()->setGameState(GameState::Running, 0);
    AuthController::logOut();
    frames();
    ASSERT_TRUE(reach(Scenes::Stage));
    // A stage that never went away would satisfy reach too; Splash on the road proves that the
    // logout led through the login.
    EXPECT_THAT(road, Contains(Scenes::Splash));
    EXPECT_FALSE(GameController::getInstance()->isClosing());
    EXPECT_EQ(holds(), 0);
}

TEST_F(Interruption, NothingFromTheLastSessionReachesTheNextOne)
{
    server().openSession(playerId());  // both requests use a key that is no longer valid
    server().fail({.path = "Wallets", .delay = 8, .status = 0});
    server().fail({.path = "Release", .delay = 8});
    for (const auto type : {V2Type::GetWalletRecord, V2Type::UserStateRelease}) V2SM::getInstance()->send(type, [](int) { FAIL(); });
    changeScene(Scenes::Restart);
    frames();
    // Keeps Initialise on the screen long enough for the loop to ask for the tower there. Such a
    // change must be ignored during the boot.
    server().fail({.path = "/10011", .delay = 1});
    for (const auto type : {Scenes::Splash, Scenes::Initialise}) {
        ASSERT_TRUE(reach(type));
        changeScene(Scenes::Tower);
    }
    ASSERT_TRUE(reach(Scenes::Stage));
    // Longer than the delay of 8 seconds, so both late answers have come by now. play adds nothing
    // to the road, hence the separate look at the scene.
    play(10);
    EXPECT_EQ(sceneType(), Scenes::Stage);
    EXPECT_THAT(road, Not(Contains(Scenes::Tower)));
    EXPECT_FALSE(shown("NetworkError"));
}

TEST_F(Interruption, ChangesThatCouldNotBeSentBeforeARestartAreOfferedAgainBeforeTheLogin)
{
    server().fail({.path = "Release", .times = 2, .status = 0});
    V2SM::getInstance()->send(V2Type::UserStateRelease, [](int) { FAIL(); });
    play(1);
    changeScene(Scenes::Restart);
    play(2);
    ASSERT_TRUE(shown("NetworkError"));
    shot("unsent_at_restart");
    const int sentBefore = sent("Release");
    tap("btn_retry");
    ASSERT_TRUE(reach(Scenes::Stage));
    // Exactly one more: the tap sends the change once, and the login does not send it again.
    EXPECT_EQ(sent("Release"), sentBefore + 1);
}

TEST_F(Interruption, AChangeThatTheServerCannotCarryOutDoesNotBlockTheLogin)
{
    // Asks for the id on each call, as it is 0 between a restart and the login.
    const auto isReviewed = [this] { return server().player(playerId()).numberAt("Reviewed") == 1; };
    struct Case {
        server::Fault fault;
        bool arrives;
    };
    // A lasting 500 is given up and the change is lost, while 503 is repeated until it passes.
    // With a damaged answer the change arrives although the game never reads a confirmation,
    // because the server has carried it out.
    const Case cases[] = {
        {{.path = "Reviewed", .times = 1000, .status = 500}, false},
        {{.path = "Reviewed", .times = 5, .status = 503}, true},  // the server is just recovering
        {{.path = "Reviewed", .times = 1000, .damaged = true}, true},
    };
    for (const auto& [fault, arrives] : cases) {
        server().player(playerId()).erase("Reviewed");
        server().fail(fault);
        V2SM::getInstance()->send(V2Type::UserReviewed, [](int) { FAIL(); });
        play(1);
        // Restarting alone must not discard the change, so the dialog has to return both times.
        for (int restarts = 0; restarts < 2; ++restarts) {
            changeScene(Scenes::Restart);
            play(2);
            ASSERT_TRUE(shown("NetworkError"));
        }
        // One tap is not enough with so many failures, so the condition itself taps retry whenever
        // the dialog is back.
        EXPECT_TRUE(pressOnUntil([] {
            if (shown("btn_retry")) tap("btn_retry");
            return sceneType() == Scenes::Stage && !isLoading();
        }));
        EXPECT_EQ(isReviewed(), arrives) << fault.status;
        // The 1000 failures are far from used up and would spill over into the next case.
        server().forgetFaults();
    }
}

TEST_F(Interruption, TheNextLoginWaitsForThePlayersChangesEvenInTheBackground)
{
    server().fail({.path = "Reviewed", .delay = 12, .status = 0});
    V2SM::getInstance()->send(V2Type::UserReviewed, [](int) { FAIL(); });
    changeScene(Scenes::Restart);
    ASSERT_TRUE(reach(Scenes::Splash));
    // These presses take 2.5 seconds of the 12 that the change needs to fail, so they ask for a
    // login while it is pending.
    for (int presses = 0; presses < 5; ++presses) {
        desktop::pressThroughBoot();
        play(0.5);
    }
    // SetUp clears only the road, so requests of the first boot may be among these. The check
    // compares counts for that reason.
    const int logins = sent("Infos/Session");
    Input::background();
    frames();
    Input::foreground();
    ASSERT_TRUE(reachShown("btn_retry"));
    EXPECT_EQ(sent("Infos/Session"), logins);
    tap("btn_retry");
    ASSERT_TRUE(reach(Scenes::Stage));
    EXPECT_EQ(server().player(playerId()).numberAt("Reviewed"), 1);
}

TEST_F(Interruption, RequestsWaitingForAClosedServerDoNotHideTheMaintenanceNotice)
{
    // Changed in the server's own data, so that it can be switched back below for the same player.
    server().common()["Service"]["Maintenance"] = true;
    server().fail({.path = "Reviewed", .times = 1000, .status = 503});
    V2SM::getInstance()->send(V2Type::UserReviewed, [](int) { FAIL(); });
    changeScene(Scenes::Restart);
    ASSERT_TRUE(reach(Scenes::Maintenance));
    play(2);
    shot("unsent_at_maintenance");
    EXPECT_FALSE(shown("NetworkError"));

    server().common()["Service"]["Maintenance"] = false;
    server().forgetFaults();
    tap("btn_restart");
    ASSERT_TRUE(reach(Scenes::Stage));
    // The change has outlived the maintenance and the second restart, and arrives once the server
    // accepts it.
    EXPECT_EQ(server().player(playerId()).numberAt("Reviewed"), 1);
}

TEST_F(Interruption, ARestartNoticesMaintenanceThatHasBegunMeanwhile)
{
    server().common()["Service"]["Maintenance"] = true;
    // A restart goes to Splash without passing Logo, where a launch asks for the service, so it
    // needs a check of its own.
    changeScene(Scenes::Restart);
    EXPECT_TRUE(reach(Scenes::Maintenance));
}

}  // namespace
