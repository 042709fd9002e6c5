/*
 * Takes the app from its launch towards the splash scene and checks what the player meets on the
 * download screen: nothing on a quick start, otherwise captions, progress or a dialog with a
 * button. Packs are published and faults armed before the launch, because the check for new packs
 * is part of the start. The helpers poll the running game until a scene or a named node appears.
 */
#include "engine/script/ScriptEngine.h"
#include "engine/ui/Text.h"
#include "scenes/KorvoSceneController.h"
#include "scenes/SceneNotice.h"
#include "tests/scenes/download/DownloadTest.h"

using namespace engine;
using Scenes = KorvoSceneController;

namespace {

class DownloadScene : public DownloadTest {
public:
    static bool isIn(Scenes::SceneType type) { return Scenes::getInstance()->getPlaySceneType() == type; }
    static bool reaches(Scenes::SceneType type)
    {
        return waitUntil([type] { return isIn(type); });
    }
    static bool shows(std::string_view name)
    {
        return waitUntil([name] { return shown(name) != nullptr; });
    }
    static std::string written(std::string_view name)
    {
        const auto* label = shown<Text>(name);
        return label ? label->getString() : "";
    }
};

}  // namespace

TEST_F(DownloadScene, ANormalStartShowsNothing)
{
    launch();
    ASSERT_TRUE(reaches(Scenes::Download));
    // The check has four frames at most. The scene is tested before each look, so the strip is
    // searched for on the download scene alone.
    for (int frame = 0; frame < 4 && isIn(Scenes::Download); ++frame) {
        EXPECT_FALSE(shown("ProgressStrip"));
        frames();
    }
    EXPECT_TRUE(isIn(Scenes::Splash));
}

TEST_F(DownloadScene, ASlowCheckIsShown)
{
    // The delay of 3 outlasts play(1), so the caption is read while the answer is still out.
    server().fail({.path = "10013", .delay = 3});
    launch();
    ASSERT_TRUE(reaches(Scenes::Download));
    play(1);
    EXPECT_EQ(written("lbl_caption"), bootText("CDN_0101"));
    EXPECT_TRUE(reaches(Scenes::Splash));
}

TEST_F(DownloadScene, ShowsProgressAndAfterAFailureARetry)
{
    publish({{"json/en/en_direct.json", "{}"}});
    publish({{"large", noise(6 << 20)}});
    // The cut ends the first attempt halfway, and the second fault spoils the automatic
    // continuation. Only then does the retry button appear.
    server().fail({.path = "2/Resources/Resources.zip", .cut = true});
    server().fail({.path = "2/Resources/Resources.zip", .status = 0});
    launch();
    // 5 << 19 bytes are 2.5 MB, just short of the cut at about 3 MB, so the label reads 2.5 or
    // 2.6.
    ASSERT_TRUE(waitUntil([] { return status().received >= 5 << 19; }));
    shot("download_progress");
    EXPECT_EQ(written("lbl_caption"), format(bootText("CDN_0102"), 2, 2));
    EXPECT_THAT(written("lbl_sizes"), testing::MatchesRegex("2.[56] MB / 6.0 MB"));

    ASSERT_TRUE(shows("btn_retry"));
    play(1);
    shot("download_failed");
    EXPECT_EQ(written("lbl_body"), bootText("CDN_0110"));
    EXPECT_TRUE(isIn(Scenes::Download));

    tap("btn_retry");
    ASSERT_TRUE(reaches(Scenes::Splash));
    EXPECT_TRUE(installed()["large"] == noise(6 << 20));
}

TEST_F(DownloadScene, WithoutAConnectionTheRequestIsRepeated)
{
    publish({{"a.txt", "1"}});
    server().fail({.path = "10013", .status = 0});
    launch();
    ASSERT_TRUE(shows("NetworkError"));
    tap("btn_retry");
    ASSERT_TRUE(reaches(Scenes::Splash));
    EXPECT_EQ(installed()["a.txt"], "1");
}

TEST_F(DownloadScene, AfterARefusedPackThePlayerCanOnlyQuit)
{
    // publish returns the path of the archive; the signature lies beside it.
    std::filesystem::remove(std::filesystem::path(publish({{"a.txt", "1"}})).replace_filename("version.plist.sig"));
    launch();
    ASSERT_TRUE(shows("btn_quit"));
    shot("download_refused");
    EXPECT_EQ(written("lbl_body"), bootText("CDN_0112"));
    tap("btn_quit");
    play(0.3);
    EXPECT_TRUE(Director::isEnding());
    EXPECT_TRUE(isIn(Scenes::Download));
}

TEST_F(DownloadScene, ABrokenStartScriptDoesNotPreventItsFix)
{
    allowWarning("lua/main.lua");
    publish({{"lua/main.lua", "error('broken')"}});
    launch();
    ASSERT_TRUE(reaches(Scenes::Splash));

    // The second launch finds the broken script on the disk and must still get as far as the
    // download that replaces it.
    publish({{"lua/main.lua", "function Mended(node) node:setName('mended') end"}});
    launch();
    ASSERT_TRUE(isIn(Scenes::Logo));
    ASSERT_TRUE(reaches(Scenes::Splash));
    // Mended exists only in the second pack, so this call fails unless the new script was loaded.
    ScriptEngine::call("Mended", scene());
    EXPECT_EQ(scene()->getName(), "mended");
}

TEST_F(DownloadScene, AfterANativePackTheOldLibraryStops)
{
    publish({{"libgame.so", "new"}}, Host::abi());
    launch();
    ASSERT_TRUE(waitUntil([this] { return restarts > 0; }));
    // The restart is only counted here, so the old code runs on and has to stay on this screen.
    play(3);
    shot("download_restart");
    EXPECT_EQ(written("lbl_caption"), bootText("CDN_0104"));
    EXPECT_TRUE(isIn(Scenes::Download));
}
