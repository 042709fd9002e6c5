#include "tests/InterfaceTest.h"
#include "tests/ui/popups/SamplePopup.h"
#include "ui/SimpleNotification.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupConfirm.h"
#include "ui/popups/PopupCreator.h"

namespace {

class Sounds : public InterfaceTest {
public:
    Sounds() { loadTables(); }

    static constexpr engine::Vec2 kOutside{20, 1200};
};

TEST_F(Sounds, OnlyThePopInOpeningIsHeardAndATouchThatClosesTaps)
{
    using enum ShowPopupType;
    for (const auto opening : {Normal, Drop, InOut, Up, Left}) {
        SamplePopup::open("popup", {.opening = opening});
        settle();
        EXPECT_EQ(heard(), opening == InOut ? "popup" : "");
        tap(kOutside);
        EXPECT_EQ(heard(), "tap");
    }
}

TEST_F(Sounds, ANoticesButtonMakesATapSoundOnceItHasACallback)
{
    auto* notice = PopupCreator::createBasicNoticePopup(2, "Title", "Body");
    notice->onButton(ButtonPoint::Right, [] {});
    settle();
    tap(kOutside);
    EXPECT_EQ(heard(), "popup");
    tap(notice->getButton(ButtonPoint::Right));
    EXPECT_EQ(heard(), "tap");
    tap(notice->getButton(ButtonPoint::Left));
    EXPECT_EQ(heard(), "");

    PopupConfirm::ask({}, {});
    settle();
    tap("btn_confirm");
    EXPECT_EQ(heard(), "popup tap");
}

TEST_F(Sounds, ATooltipsButtonIsHeardOnlyWhenItDoesSomething)
{
    for (const bool reacts : {true, false}) {
        const auto reaction = reacts ? PopupInterface::Done([] {}) : PopupInterface::Done();
        PopupCreator::createTooltip("", Custom::Source::Frame, "Title", "Body", "", UIOrder::Tooltip, true, "Use", reaction);
        settle();
        EXPECT_EQ(heard(), "popup");
        tap("button");
        EXPECT_EQ(heard(), reacts ? "popup" : "");
        root()->backPopup();
        play(0.1);
    }
}

TEST_F(Sounds, AToastIsHeardUnlessItIsEmpty)
{
    SimpleNotification::showNoti("");
    SimpleNotification::showNoti("Not enough gold.");
    EXPECT_EQ(heard(), "toast");
}

}  // namespace
