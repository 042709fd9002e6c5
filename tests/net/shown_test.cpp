#include "app/GameController.h"
#include "engine/host/Host.h"
#include "tests/net/ConnectionTest.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/widgets/CustomButton.h"

using namespace engine;

namespace {

/// What the player sees of an answer.
class ShownAnswers : public ConnectionTest {
public:
    ShownAnswers()
    {
        loadTables();
        signIn();
        enterPlay();
    }

    PopupBasicNotice* announce(const std::string& link)
    {
        const server::Json notice = {{"NoticeTitle", "Maintenance"}, {"NoticeText", "The servers rest at noon."}, {"NoticeURL", link}};
        server().answer({"POST", "/local/notice", notice.text()});
        EXPECT_EQ(ask(V2Type::UserReviewed), 0) << "the answer itself counts";
        play(1);
        return shown<PopupBasicNotice>("EmergencyNotice");
    }
};

}  // namespace

TEST_F(ShownAnswers, ARefusalIsShownOnlyDuringPlay)
{
    const std::string text = "The conditions are not met yet.";
    KorvoSceneController::getInstance()->setPlaySceneType(KorvoSceneController::Splash);
    EXPECT_EQ(ask(V2Type::UserOffRewardAdv), server::NotFinished);
    EXPECT_FALSE(shown(text));

    enterPlay();
    EXPECT_EQ(ask(V2Type::UserOffRewardAdv), server::NotFinished);
    play(0.3);
    shot("refusal");
    EXPECT_TRUE(shown(text));

    wiretap.answerNextWith(envelope(1234));
    EXPECT_EQ(ask(V2Type::UserReviewed), 1234);
    EXPECT_TRUE(shown("Unknown error (1234)"));
}

TEST_F(ShownAnswers, TheWelcomeMailsGiftReachesThePurseOnce)
{
    const ValueMap mail = {{"MessageId", 1}};
    EXPECT_EQ(ask(V2Type::UserMessageRead, mail), 0);
    EXPECT_EQ(ask(V2Type::UserMessageReceive, mail), 0);
    EXPECT_EQ(ask(V2Type::UserMessageReceive, mail), server::AlreadyUsed);
    command(10079);
    EXPECT_EQ(shownAmount(ItemCategory::Ruby), 400);
}

TEST_F(ShownAnswers, AnEmergencyNoticeComesOnceAndItsLinkOpens)
{
    auto* notice = announce("https://news.example/today");
    ASSERT_TRUE(notice);
    shot("emergency");
    std::string opened;
    phone().onAddress = [&](const std::string& address) { opened = address; };
    tap(notice->getButton(ButtonPoint::Right));
    EXPECT_EQ(opened, "https://news.example/today");
    EXPECT_EQ(ask(V2Type::UserReviewed), 0);
    EXPECT_EQ(warnings(), std::vector<std::string>());
}

TEST_F(ShownAnswers, AnEmergencyIsAskedAboutOnceHoweverLongTheServerReportsIt)
{
    announce("");
    const auto questions = [&] {
        return std::ranges::count_if(wiretap.requests(),
                                     [](const auto& request) { return request.address.find("NoticeInfos") != std::string::npos; });
    };
    ASSERT_EQ(questions(), 1);
    for (const auto& [states, asked] : {std::pair(std::vector{0, 111, 111}, 2), {{111}, 2}, {{111}, 2}, {{0, 111, 111}, 3}}) {
        for (const int state : states)
            wiretap.answerNextWith(envelope(0, format(R"("EventState":%d)", state)));  // the last one is for the release
        for (int sent = 0; sent < std::max(1, int(states.size()) - 1); ++sent) send(V2Type::UserReviewed);
        play(0.5);
        EXPECT_EQ(questions(), asked);
    }
}

TEST_F(ShownAnswers, AnEmergencyNoticeHoldsPlayItselfAndReturnsIfItsSceneEndsUnread)
{
    GameController::getInstance()->holdPlay();
    announce("");
    EXPECT_EQ(holds(), 2) << "it releases only its own";
    UIController::getInstance()->removeAll();
    EXPECT_TRUE(UIController::getInstance()->getQueue().has("EmergencyNotice"));
}

TEST_F(ShownAnswers, ALinkThatIsNoWebAddressGetsNoButton)
{
    auto* notice = announce("file:///etc/passwd");
    ASSERT_TRUE(notice);
    EXPECT_TRUE(notice->getButton(ButtonPoint::Middle));
    EXPECT_FALSE(notice->getButton(ButtonPoint::Right));
}
