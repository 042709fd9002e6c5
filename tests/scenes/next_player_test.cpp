#include "account/AuthController.h"
#include "account/login/HostLogin.h"
#include "desktop/Standing.h"
#include "tests/PlayerTest.h"
#include "wagon/WoodController.h"

using namespace testing;

namespace {

class NextPlayer : public PlayerTest {
protected:
    /// The account stays on the server, but this device switches to a new one.
    void handOverTo(std::string_view name)
    {
        server().common()["Accounts"] = server::Json::object();
        server().setWelcome({server::savedPlayer(name).value()});
        AuthController::logOut();
        ASSERT_TRUE(reach(Scenes::Splash));
        ASSERT_TRUE(reach(Scenes::Stage));
    }

    /// The purse, and everything that can be read and tapped on the stage and in the roster.
    std::vector<std::string> firstImpression()
    {
        std::vector<std::string> seen;
        for (const auto& [name, number] : desktop::clientStanding()) {
            if (name != "id" && name != "wood") seen.push_back(name + " " + number.toStrJSON());
        }
        const auto look = [&] {
            for (const engine::Node* node : desktop::findAllTappable()) seen.push_back(node->getName());
            for (const std::string& text : desktop::shownTexts()) seen.push_back(text);
        };
        PlayHold stillness;
        stillness.take();
        walk("dismiss");
        look();
        walk("tap btn_menu_hero\nwait 1");
        look();
        std::erase_if(seen, [](const std::string& text) {
            return text.starts_with("Player") || text.ends_with('.') || text.ends_with('!');
        });  // names and chatter
        return seen;
    }
};

}  // namespace

TEST_F(NextPlayer, FindsNothingOfTheLastOne)
{
    launch();
    ASSERT_TRUE(reach(Scenes::Stage));
    const auto onANewDevice = firstImpression();

    handOverTo("late");
    walk("dismiss\nexpect zone == 165\nwait 10\ntap btn_menu_hero\nwait 1\nexpect agreed");

    handOverTo("new");
    EXPECT_THAT(firstImpression(), UnorderedElementsAreArray(onANewDevice));
    walk("back\nwait 15\nexpect agreed");
}

TEST_F(NextPlayer, LeavesTheLastOneItsEarningsFromTheStage)
{
    startAs("mid");
    play(20);
    const FloatsInteger earned = WoodController::getUnreported().wood;
    const FloatsInteger before = desktop::serverStanding(server())["wood"];
    ASSERT_GT(earned, FloatsInteger());

    HostLogin::onSdkSwitchAccount();
    ASSERT_TRUE(reach(Scenes::Splash));
    ASSERT_TRUE(reach(Scenes::Stage));
    EXPECT_GE(desktop::serverStanding(server())["wood"], before + earned);
}
