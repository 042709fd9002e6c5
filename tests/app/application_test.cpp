#include "app/AudioManager.h"
#include "app/GameController.h"
#include "app/LanguageManager.h"
#include "engine/audio/Audio.h"
#include "engine/host/Host.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Input.h"
#include "engine/scene/View.h"
#include "engine/storage/Files.h"
#include "tests/LocalSocket.h"
#include "tests/PlayScreenTest.h"
#include "tests/PreparedServer.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Launch : public GameTest {
protected:
    Launch()
    {
        dataFolder().write("debug.log", "of the last run");
        phone().set(Host::Billing, "initIAP", [this](const HostArguments&) { return ++billingStarts; });
    }

    void configure(const std::string& entries)
    {
        dataFolder().write("Resources/config/config.plist", "<plist version=\"1.0\"><dict>" + entries + "</dict></plist>");
    }

    static bool hasOldLog() { return Files::exists(Files::writablePath() + "debug.log"); }
    static auto sceneType() { return KorvoSceneController::getInstance()->getPlaySceneType(); }

    int billingStarts = 0;
};

TEST_F(Launch, LeadsToTheLogo)
{
    launch();
    EXPECT_EQ(sceneType(), KorvoSceneController::Logo);
    EXPECT_EQ(billingStarts, 1);
    EXPECT_FALSE(hasOldLog());
    EXPECT_FALSE(Director::isShowingStats());
}

TEST_F(Launch, EndsAtAFailingStartScript)
{
    allowWarning("lua/main.lua");
    allowWarning("could not start");
    const std::string assets = Files::getAssetRoot();
    dataFolder().write("shipped/lua/main.lua", "error('damaged')");
    Files::setAssetRoot(dataFolder().path("shipped"));
    launch();
    Files::setAssetRoot(assets);
    EXPECT_NE(sceneType(), KorvoSceneController::Logo);
    EXPECT_EQ(billingStarts, 0);
    EXPECT_TRUE(hasOldLog());
}

TEST_F(Launch, ShowsTheWholeDesignOnEveryScreen)
{
    const std::pair<Size, Size> screens[] = {{{1080, 1920}, {720, 1280}}, {{1536, 2048}, {960, 1280}}, {{1080, 2340}, {720, 1560}}};
    for (const auto& [pixels, points] : screens) {
        View::close();
        View::setOutput(View::Output::Nothing, pixels);
        launch();
        EXPECT_EQ(View::getVisible().size(), points);
    }
}

TEST_F(Launch, ShowsPicturesAtTheirOwnSizeUnlessAScaleIsConfigured)
{
    allowWarning("config.plist");
    configure("<key>content.scale.factor</key><real>2</real>");
    launch();
    EXPECT_EQ(View::getContentScale(), 2);
    configure("");
    launch();
    EXPECT_EQ(View::getContentScale(), 1);
}

TEST_F(Launch, OnlyADebugBuildOpensTheConfiguredConsoleAndOnlyToThisComputer)
{
    configure("<key>console.port</key><integer>0</integer>");
    launch();
#ifdef DEVELOPMENT_BUILD
    const int own = LocalSocket::connectTo(frame::getConsolePort());
    EXPECT_GE(own, 0);
    EXPECT_EQ(LocalSocket::connectTo(frame::getConsolePort(), "127.0.0.2"), -1) << "it listens on every address";
    close(own);
#else
    EXPECT_EQ(frame::getConsolePort(), 0);
#endif
}

TEST_F(Launch, LetsScriptsAskForTextsAndLoadsThemAgainAtTheReloadKey)
{
    allowWarning("no text");
    launch();
    GameController::getInstance();  // listens to the reload key from now on
    dataFolder().write("Resources/lua/main.lua", R"(function Popup_name(node, text)
        local font = korvo.LanguageManager:getInstance():getFontBold()
        node:setName(korvo.FinderLocaleManager:getInstance():getString("%s_direct.json", arguments(text)[1]) .. " " .. font)
    end)");
    Input::key(Key::Reload, true);
    Input::key(Key::Reload, false);
    frames();

    auto* node = Node::create();
    GameController::callLuaGlobalFunc("Popup_name", node, "no]]key");
    EXPECT_EQ(node->getName(), "no]]key fonts/MiSans-Bold.ttf");
}

class ComingBack : public PlayScreenTest {
protected:
    ComingBack()
    {
        launch();
        enter(KorvoSceneController::Splash);
        listenTo({"show.ingame.loading", "hide.ingame.loading"});
    }

    static void leaveAndReturn()
    {
        Input::background();
        frames();
        Input::foreground();
        frames(3);
    }
};

TEST_F(ComingBack, TheMusicHasWaited)
{
    const int music = Audio::playMusic("sound/music/splash.ogg", true);
    Input::background();
    frames();
    EXPECT_FALSE(Audio::isPlaying(music));
    Input::foreground();
    frames();
    EXPECT_TRUE(Audio::isPlaying(music));
}

TEST_F(ComingBack, FromTheCouponPageRefreshesTheMailboxOnceTheGameRuns)
{
    PreparedServer prepared;
    prepared.willAnswer(0);
    GameController::getInstance()->setCouponPage(true);
    leaveAndReturn();
    EXPECT_THAT(events(), IsEmpty());

    enter(KorvoSceneController::Stage);
    leaveAndReturn();
    leaveAndReturn();
    EXPECT_THAT(events(), ElementsAre("show.ingame.loading", "hide.ingame.loading"));
    ASSERT_EQ(prepared.requests.size(), 1u);
    EXPECT_THAT(prepared.requests[0].address, testing::HasSubstr("Message"));
}

}  // namespace
