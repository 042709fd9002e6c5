/*
 * Checks the banner table and the user service table by syncing JSON into them and reading the
 * records back through named operations. The banner tests depend on the clock, which they move by
 * hand. The user service tests also look at the resource manager and the HTTP session, because a
 * sync must show up there too. Both groups end with clearDataBase, after which the synced data
 * must be gone.
 */
#include "account/UserServiceDB.h"
#include "account/announcements/BannerDB.h"
#include "app/TimeManager.h"
#include "net/V2HttpSession.h"
#include "tests/data/DataTest.h"

using namespace DB::Struct;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Announcements : public DataTest {
protected:
    /// Valid between two moments, in seconds from now.
    static void announce(int id, int begin, int end, std::string_view title = "first")
    {
        const auto* time = TimeManager::getInstance();
        // The clock is read once, so both ends of the period are measured from the same moment.
        const auto now = time->getTimeStamp();
        sync(UnitData::Banner, "SyncBannerList",
             engine::format(R"([{"BannerId": %d, "BeginTime": "%s", "EndTime": "%s", "TextTitle": "%s"}])", id,
                            time->getTimeAt(now + begin), time->getTimeAt(now + end), title));
    }

    static std::vector<int> listed() { return each(FindData::list<BannerData>(UnitData::Banner, "GetBannerList"), &BannerData::BannerId); }
    static BannerData* find(int id) { return FindData::get<BannerData>(UnitData::Banner, "GetBannerData", {{"BannerId", id}}); }
};

TEST_F(Announcements, ListTheCurrentOnesNewestFirst)
{
    // The beginning is inclusive and the end exclusive: 3 begins right now and is listed, while 20
    // ends right now and is not.
    announce(3, 0, 1);
    announce(10, -100, 100);
    announce(7, -100, 100);
    announce(20, -100, 0);
    announce(21, 1, 100);
    // This second record for 7 has a period that is already over; the first record stays, with its
    // title and its place in the list.
    announce(7, -100, -50, "second");
    EXPECT_THAT(listed(), ElementsAre(10, 7, 3));
    EXPECT_EQ(find(7)->TextTitle, "first");
    // The lookup by id ignores the period, so an ended banner is still found.
    EXPECT_NE(find(20), nullptr);

    engine::Clock::advance(1);
    EXPECT_THAT(listed(), ElementsAre(21, 10, 7)) << "one has begun, and one has ended";
    // The period of 3 has ended by now, so here a new record with the same id does bring it back.
    announce(3, 0, 100, "the next round");
    EXPECT_THAT(listed(), ElementsAre(21, 10, 7, 3));

    registry().clearDataBase();
    EXPECT_THAT(listed(), IsEmpty());
}

TEST_F(Announcements, AcceptMalformedRecords)
{
    // A begin time that is not text does not hide banner 1, and an array in place of a picture
    // name reads as empty text. Banner 2 has an unreadable end and is not listed; the bare 8 is
    // skipped.
    sync(UnitData::Banner, "SyncBannerList",
         R"([{"BannerId": 1, "BeginTime": 5, "EndTime": "2099-01-01T00:00:00", "ImageRes": []}, {"BannerId": 2, "EndTime": "soon"}, 8])");
    EXPECT_THAT(listed(), ElementsAre(1));
    EXPECT_EQ(find(1)->ImageRes, "");
}

class UserService : public DataTest {
protected:
    static NicknameData* nickname() { return FindData::get<NicknameData>(UnitData::UserService, "GetNickname"); }
    UserResourceManager& resources = *UserResourceManager::getInstance();
};

TEST_F(UserService, SharesItsTicketsWithTheResourcesUntilItFreesThem)
{
    load("CREATE TABLE tb_item_ticket(Id, Name); INSERT INTO tb_item_ticket VALUES (5, 'first'), (6, 'other'), (5, 'again')");
    allowWarning("item 5 has a second row");
    ASSERT_TRUE(registry().initialize());
    EXPECT_THAT(each(resources.getUserResList(ItemCategory::Ticket), &OwnedItem::Id), ElementsAre(5, 6));

    resources.addUserRes(5, ItemCategory::Ticket, 10);
    // The sync sets the quantity instead of adding to it: ticket 5 goes from 10 to 3, and spending
    // one leaves 2. Ticket 9 has no row in the table and is ignored.
    sync(UnitData::UserService, "SyncUserTicketList", R"([{"ItemTicketId": 9, "Quantity": 1}, {"ItemTicketId": 5, "Quantity": 3}])");
    EXPECT_TRUE(resources.subUserRes(5, ItemCategory::Ticket, 1));
    EXPECT_THAT(each(FindData::list<TicketData>(UnitData::UserService, "GetTicketList"), &TicketData::Quantity), ElementsAre(2, 0));

    registry().clearDataBase();
    EXPECT_EQ(resources.getUserResCnt(5, ItemCategory::Ticket), 0);
}

TEST_F(UserService, KnowsTheNicknameAndItsPriceAfterTheFirstAnswer)
{
    loadTables();
    EXPECT_EQ(nickname(), nullptr);
    // An empty answer reports failure but still creates the record, so the price is known before
    // there is a name.
    EXPECT_EQ(sync(UnitData::UserService, "SyncNickname", "{}"), -1);
    ASSERT_NE(nickname(), nullptr);
    EXPECT_EQ(std::tuple(nickname()->ItemId, nickname()->ItemCategory, nickname()->Price), std::tuple(30100003, 3993, 500));

    EXPECT_EQ(sync(UnitData::UserService, "SyncNickname", R"({"Nickname": "Mira", "ChangeCount": 2})"), 0);
    // An answer that is not an object fails and leaves the record as it was.
    EXPECT_EQ(sync(UnitData::UserService, "SyncNickname", "[1]"), -1);
    EXPECT_EQ(nickname()->ChangeCount, 2);
    EXPECT_EQ(GameServer::V2HttpSession::getInstance()->getNickname(), "Mira");

    // A name that is not text keeps the old one, whereas a missing count goes back to 0.
    sync(UnitData::UserService, "SyncNickname", R"({"Nickname": 4})");
    EXPECT_EQ(nickname()->Nickname, "Mira");
    EXPECT_EQ(nickname()->ChangeCount, 0);

    registry().clearDataBase();
    EXPECT_EQ(nickname(), nullptr);
}

}  // namespace
