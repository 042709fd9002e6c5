#include "app/power_save/EcoModeController.h"
#include "desktop/Hand.h"
#include "engine/audio/Audio.h"
#include "tests/account/AccountTest.h"

using namespace engine;

namespace {

/// The whole game, as the desktop program runs it, controlled only by a player's touches.
class Journey : public AccountTest {
public:
    Journey()
    {
        Config::addOverride("option.menu", "all");
        Config::addOverride("language.remember", true);
        launch();
    }

    static bool reachStage()
    {
        for (int presses = 0; presses < 60 && !shown("btn_option"); ++presses) {
            desktop::pressThroughBoot();
            play(0.5);
        }
        play(2);  // the curtain
        return shown("btn_option") != nullptr;
    }

    static void answer(ButtonPoint button)
    {
        ASSERT_NE(notice(), nullptr);
        tap(notice()->getButton(button));
        ASSERT_TRUE(playUntil([] { return !shown("btn_option"); }));
    }

    static void rename(std::string_view name)
    {
        press("btn_change");
        type(name);
        press("btn_ok");
        settle();
    }

    static void redeem(std::string_view code)
    {
        press("slot_gift_code");
        press("textfield");
        type(code);
        press("btn_ok");
    }

    static int soundsPlaying()
    {
        int playing = 0;
        for (int id = 0; id < 10'000; ++id) playing += Audio::isPlaying(id);
        return playing;
    }
};

}  // namespace

TEST_F(Journey, EveryOptionDoesWhatItSays)
{
    ASSERT_TRUE(reachStage());
    const auto firstAccount = session().getPID();

    // Silence.
    press("btn_option");
    press("slot_settings");
    EXPECT_GT(soundsPlaying(), 0);
    press("btn_music");
    press("btn_effects");
    play(2);
    back();
    press("slot_settings");
    EXPECT_EQ(soundsPlaying(), 0);
    back();

    // A free nickname, a paid one, and a gift that comes once.
    server::setOwned(player(), server::Ruby, 0, 800);
    UserResourceManager::getInstance()->addUserRes(ItemId::Ruby, ItemCategory::Ruby, 500);
    rename("Free");
    rename("Paid");
    EXPECT_EQ(ConnectionTest::shownAmount(ItemCategory::Ruby), 300);
    redeem("WELCOME");
    EXPECT_FALSE(isOpen("PopupGiftCode"));
    redeem("WELCOME");
    EXPECT_TRUE(isOpen("PopupGiftCode"));
    back();

    press("slot_language");
    press("btn_ko");
    answer(ButtonPoint::Right);
    ASSERT_TRUE(reachStage());
    press("btn_option");
    EXPECT_TRUE(shows("닉네임"));

    // All of it is kept after a logout.
    press("btn_logout");
    answer(ButtonPoint::Right);
    ASSERT_TRUE(reachStage());
    EXPECT_EQ(session().getPID(), firstAccount);
    EXPECT_EQ(session().getNickname(), "Paid");
    EXPECT_EQ(ConnectionTest::shownAmount(ItemCategory::Ruby), 300);
    EXPECT_EQ(soundsPlaying(), 0);
    EXPECT_EQ(holds(), 0);
    EXPECT_FALSE(GameController::getInstance()->isClosing());

    press("btn_option");
    press("slot_announcements");
    EXPECT_TRUE(shows("환영합니다, 지휘관님!"));
    back();

    press("slot_delete");
    press("edit_confirmation");
    type("삭제\n");
    press("btn_delete");
    answer(ButtonPoint::Middle);
    ASSERT_TRUE(reachStage());
    EXPECT_FALSE(server().hasPlayer(firstAccount));
    EXPECT_NE(session().getPID(), firstAccount);
    press("btn_option");
    EXPECT_EQ(textOf("label_timer"), text("ui_0058_03"));

    press("slot_settings");
    press("btn_power_save");
    EXPECT_TRUE(EcoModeController::getInstance()->isOn());
    EXPECT_THAT(warnings(), testing::ElementsAre());
}
