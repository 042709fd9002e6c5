// Everything that the game opens by itself, all at the same moment: popups wait for each other, the back key closes them, and the fight
// goes on.
#include "app/GameEvents.h"
#include "app/power_save/UIEcoModeComponent.h"
#include "battle/stage/StageController.h"
#include "desktop/Lessons.h"
#include "tests/PlayerTest.h"
#include "ui/ScreenComponents.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/PopupInterface.h"

using namespace engine;
using namespace testing;

namespace {

class OnTop : public PlayerTest {
protected:
    /// Returns after two hours, with every guide and gift still waiting.
    void comeBack()
    {
        constexpr int kFirstGuide = 41000001, kWagon = 41000003, kBeginnersGift = 41100001;
        for (const int id : {kFirstGuide, kWagon, kBeginnersGift}) stored()["Done"]["Tutorials"].erase(std::to_string(id));
        desktop::lessons::attend(false);  // of the prologue
        changeScene(Scenes::Restart);
        ASSERT_TRUE(reach(Scenes::Splash));
        Clock::setUnixTime(server().now() + 2 * server::kHour);
        ASSERT_TRUE(reach(Scenes::Stage));
        desktop::lessons::attend(true);
    }

    /// Whether a popup comes within five seconds of waves. During bosses, of which several may follow each other, all popups wait.
    static bool oneComes()
    {
        playUntil([] { return popups() > 0 || (holds() == 0 && !StageController::getInstance()->isStageBoss()); }, 300);
        return playUntil([] { return popups() > 0; }, 5);
    }

    /// All popups that come, each closed with the back key, until no more do.
    static std::vector<std::string> popupsInTurn()
    {
        std::vector<std::string> names;
        while (oneComes() && names.size() < 20) {
            play(0.5);
            EXPECT_EQ(popups(), 1);
            const Weak<Node> popup = dynamic_cast<Node*>(UIController::getInstance()->getTopmost());
            names.push_back(popup->getName());
            shot(names.back());
            back();
            frames(2);
            EXPECT_FALSE(popup) << names.back();
        }
        return names;
    }

    static void wakeUp() { findOnMenu<UIEcoModeComponent>("UIEcoModeComponent")->offEcoMode(); }

    static int popups()
    {
        return int(std::ranges::count_if(UIController::getInstance()->getMenuUI()->getChildren(),
                                         [](Node* node) { return dynamic_cast<PopupInterface*>(node); }));
    }
};

TEST_F(OnTop, PopupsComeOneAfterAnotherAndNoneDisturbsPowerSaving)
{
    startAs("mid", "\nset_gifts,daily,1,6,1");
    for (const bool savesPower : {false, true}) {
        SCOPED_TRACE(savesPower);
        comeBack();
        int kills = 0;
        const auto killed = Events::listen(event::kMobDeath, [&](const Payload&) { ++kills; });
        if (savesPower) {
            UIEcoModeComponent::start();
            EXPECT_FALSE(playUntil([] { return popups() > 0 && !shown("PopupStageResult"); }, 120));
            EXPECT_GT(kills, 30);
            wakeUp();
        }
        auto names = popupsInTurn();
        std::erase(names, "PopupStageResult");  // of a boss that was being fought
        EXPECT_THAT(names, UnorderedElementsAre("PopupUserGuide", "PopupRewardItem", "PopupUserGuide", "PopupRewardItem",
                                                "PopupOfflineReward", "PopupDailyGift", "PopupEventReward", "PopupBanner"));
        EXPECT_TRUE(walk("wait 1\nexpect agreed"));
        kills = 0;
        EXPECT_TRUE(playUntil([&] { return kills > 5; }));
    }
}

TEST_F(OnTop, AnUrgentNoticeIsAboveTheBlackScreenAndTheBackKeyClosesItFirst)
{
    startAs("mid");
    UIEcoModeComponent::start();
    PopupCreator::createBasicNoticePopup(1, "", "The server rests in five minutes.");
    play(0.5);
    shot("urgent");
    EXPECT_TRUE(walk("back\nexpect no PopupBasicNotice\nback\nexpect AppClose\nback\nexpect no AppClose\nexpect UIEcoMode"));
    EXPECT_TRUE(playGoesOn());
}

TEST_F(OnTop, AScreenCanBeLeftAfterItsRewardCameUnderTheBlackScreen)
{
    startAs("mid", "\nset_gifts,daily,1,6,1");
    ASSERT_TRUE(walk("dismiss\ntap btn_side_gift\nwait btn_claim\ntap btn_claim"));
    UIEcoModeComponent::start();
    play(5);
    wakeUp();
    EXPECT_TRUE(walk(
        "wait 1\nexpect PopupDailyGift\nback\nexpect no PopupDailyGift\nwait PopupRewardItem\nwait 2\nback\nexpect no PopupRewardItem"));
}

}  // namespace
