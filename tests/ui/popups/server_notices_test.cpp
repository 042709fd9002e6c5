#include "items/data/UserResourceManager.h"
#include "tests/InterfaceTest.h"
#include "tests/PreparedServer.h"
#include "ui/popups/PopupTooltip.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;

namespace {

class ServerNotices : public InterfaceTest, public PreparedServer {
public:
    ServerNotices() : PreparedServer(0.5) {}
};

TEST_F(ServerNotices, UsingAnItemSpendsTheWholeStock)
{
    auto* resources = UserResourceManager::getInstance();
    DB::Struct::OwnedItem chests{33020001, ItemCategory::Package, 7};
    resources->initUserRes(ItemCategory::Package, &chests);
    const int& updates = count("HeroStoneUpdated");
    willAnswer(0, R"([[12003,{"Reward":[],"Cost":[{"ItemCategory":3002,"ItemId":33020001,"Quantity":"7"}]}]])");

    root()->createItemTooltip(ItemCategory::Package, chests.Id);
    settle();
    tap("button");
    play(1);
    resources->removeUserRes(ItemCategory::Package);

    ASSERT_EQ(requests.size(), 1u);
    EXPECT_THAT(requests[0].address, HasSubstr("/12003?"));
    EXPECT_EQ(requests[0].body, R"({"ItemCategory":3002,"ItemId":33020001,"Quantity":7})");
    EXPECT_EQ(chests.Quantity, 0);
    EXPECT_EQ(updates, 1);
    EXPECT_FALSE(root()->isOpenPopup());
}

TEST_F(ServerNotices, AnItemThatThePlayerDoesNotOwnCantBeUsed)
{
    loadTables();
    ASSERT_TRUE(root()->createItemTooltip(ItemCategory::Package, 30020001));
    settle();
    EXPECT_FALSE(shown("button"));
}

TEST_F(ServerNotices, ACurrencysTooltipHasItsNameAndNoButton)
{
    loadTables();
    auto* tooltip = root()->createItemTooltip(ItemCategory::Ruby, ItemId::Ruby);
    settle();
    shot("tooltip_ruby");
    const auto* ruby = UserResourceManager::getInstance()->getItemViewData(ItemCategory::Ruby, ItemId::Ruby);
    EXPECT_EQ(tooltip->getChild<Text>("label")->getString(), dbText(ruby->Name));
    EXPECT_EQ(shown("icon")->getContentSize(), (Size{64, 64}));
    EXPECT_EQ(shown("button"), nullptr);
    EXPECT_EQ(warnings(), std::vector<std::string>{});
}

TEST_F(ServerNotices, ADamagedItemAnswerChangesNothing)
{
    for (const auto* answer : {"", "[]", "[[12003]]", R"([["12003",1]])", R"({"Reward":3,"Cost":[1,{"Quantity":[]}]})"}) {
        Events::send(PopupTooltip::kItemUsedEvent, answer);
        EXPECT_FALSE(root()->isOpenPopup());
    }
}

TEST_F(ServerNotices, AnEmergencyReleasesThePlayerFirstAndThenShowsTheNotice)
{
    willAnswer(0);
    willAnswer(0, R"([{"NoticeTitle":"Maintenance","NoticeText":"The servers rest at noon.","NoticeURL":"https://example.org"}])");
    Events::send("emergency.notice", 111);
    play(0.3);
    EXPECT_EQ(requests.size(), 1u);
    EXPECT_TRUE(isWaiting());

    play(2);
    shot("emergency");
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_THAT(requests[1].address, HasSubstr("noticeType=111"));
    EXPECT_EQ(shown<Text>("lbTitle")->getString(), "Maintenance");
    EXPECT_FALSE(isWaiting());
}

TEST_F(ServerNotices, AnEmergencyWithoutAnAnswerLowersTheOverlay)
{
    willAnswer(-100);
    Events::send("emergency.notice", 111);
    play(2);
    EXPECT_EQ(requests.size(), 1u);
    EXPECT_FALSE(isWaiting());
}

}  // namespace
