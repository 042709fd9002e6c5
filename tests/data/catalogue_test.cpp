/*
 * Checks the content catalogue: how its rows are linked, which contents a zone releases, and how
 * synced records and reward claims change them. Most tests run on the small database below, whose
 * duplicate, unlocked and dangling rows are there to be dropped. Rows are updated in place, so a
 * test may hold a pointer across syncs, but not across clearDataBase. The last test reads the full
 * tables instead and checks that their texts and pictures exist.
 */
#include "app/Texts.h"
#include "battle/stage/StageController.h"
#include "data/GameContentDB.h"
#include "data/GameContentManager.h"
#include "tests/PreparedServer.h"
#include "tests/data/DataTest.h"

using namespace DB::Struct;
using engine::ValueMap;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A content's id is a hundred times its zone; 900 has no lock.
constexpr char kCatalogue[] = R"(
    CREATE TABLE tb_game_content(ContentId, ContentNo, Zone);
    INSERT INTO tb_game_content VALUES (700, 3, 7), (300, 1, 3), (1, 9, 0), (500, 2, 5), (900, 4, 9), (300, 8, 8);
    CREATE TABLE tb_game_content_initalize(ContentId, InitalizeLocked, AutoRelease);
    INSERT INTO tb_game_content_initalize VALUES (1, 1, 1), (300, 1, 1), (500, 1, 0), (700, 1, 0), (300, 0, 0);
    CREATE TABLE tb_game_content_tutorial(Id, ContentId);
    INSERT INTO tb_game_content_tutorial VALUES (11, 500), (12, 300), (13, 500);
    CREATE TABLE tb_game_content_tip AS SELECT Id + 10 Id, ContentId FROM tb_game_content_tutorial;
    CREATE TABLE tb_game_content_complete(ContentTutorialId);
    INSERT INTO tb_game_content_complete VALUES (11), (41100001);
    CREATE TABLE tb_game_content_complete_reward(Id, ContentCompleteId);
    INSERT INTO tb_game_content_complete_reward VALUES (1, 41100001), (2, 99), (3, 41100001))";

class Catalogue : public DataTest {
protected:
    Catalogue() { load(kCatalogue); }

    // This is not a plain query: it marks what it returns as released, so a second call with the
    // same zone comes back empty.
    static std::vector<int> released(const ValueMap& parameters)
    {
        return each(FindData::list<ContentData>(kTable, "CheckContentRelease", parameters), &ContentData::ContentId);
    }

    template <class Row>
    static Row* row(std::string_view operation, int id)
    {
        // The key is called Id, but the content, tutorial and tip operations used here all expect
        // a content's id in it.
        return FindData::get<Row>(kTable, operation, {{"Id", id}});
    }

    static constexpr auto kTable = UnitData::GameContent;
    GameContentManager& manager = *GameContentManager::getInstance();
};

TEST_F(Catalogue, LinksItsRows)
{
    // Content 300 has two rows and two locks. The first of each wins, which gives zone 3 instead
    // of 8 and AutoRelease 1 instead of 0.
    EXPECT_EQ(row<ContentData>("GetGameContentData", 300)->Zone, 3);
    EXPECT_EQ(manager.getContentData(300)->lockedData, row<ContentLockedData>("GetGameContentLockedData", 300));
    EXPECT_EQ(manager.getContentLockedData(300)->AutoRelease, 1);
    EXPECT_EQ(manager.getContentLockedData(900), nullptr);
    // The list keeps the order of the table, without the second 300 and without 900, which has no
    // lock.
    EXPECT_THAT(each(FindData::list<ContentData>(kTable, "GetGameContentList"), &ContentData::ContentId), ElementsAre(700, 300, 1, 500));
    // Tutorial 13 is missing because content 500 already has tutorial 11.
    EXPECT_THAT(each(FindData::list<TutorialContentData>(kTable, "GetTutorialContentList"), &TutorialContentData::Id), ElementsAre(12, 11));
    // An operation can also be called by its long name.
    EXPECT_THAT(each(FindData::list<TipContentData>(kTable, "DB::Query::GameContent::GetTipList"), &TipContentData::Id),
                ElementsAre(22, 21));

    const auto events = FindData::list<EventContent::InfoData>(kTable, "GetCompleteContentList");
    // The lines below index the list, so a wrong size must stop the test here.
    ASSERT_EQ(events.size(), 2u);
    EXPECT_THAT(events[0]->rewardList, IsEmpty());
    // Reward 2 belongs to 99, which is not among the complete contents, so it appears in neither
    // list.
    EXPECT_THAT(each(events[1]->rewardList, &EventContent::RewardData::Id), ElementsAre(1, 3));
}

TEST_F(Catalogue, ReleasesEachContentOnceAtItsZone)
{
    // The limit is inclusive: zones 3, 0 and 5 are all within 5. The result follows the order of
    // the table, not of the zones.
    EXPECT_THAT(released({{"Zone", 5}}), ElementsAre(300, 1, 500));
    EXPECT_THAT(released({{"Zone", 5}}), IsEmpty());
    // Even at zone 99 content 900 stays out, since it has no lock; 700 is all that was left.
    EXPECT_THAT(each(manager.getContentReleaseList(99), &ContentData::ContentId), ElementsAre(700));

    // The next content is the nearest one in a zone above the given one: 500 in zone 5 after zone
    // 3, then 700 in zone 7 after zone 5. Nothing follows zone 7, because 900 does not count.
    EXPECT_EQ(manager.getNextContentReleaseData(3)->ContentId, 500) << "even after its release";
    EXPECT_EQ(FindData::get<ContentData>(kTable, "GetNextContentReleaseData", {{"Zone", 5}})->ContentId, 700);
    EXPECT_EQ(manager.getNextContentReleaseData(7), nullptr);
}

TEST_F(Catalogue, AnnouncesNothingThatWasOpenAtLogin)
{
    // Contents 300 and 1 lie within zone 4 and count as open from here on, so reaching zone 5
    // reports 500 alone.
    manager.setInitializeContent(4);
    EXPECT_THAT(released({{"Zone", 5}}), ElementsAre(500));
}

TEST_F(Catalogue, ReleasesNothingWithoutAZone)
{
    // Content 1 is in zone 0, so reading a missing zone as 0 would release it.
    EXPECT_THAT(released({}), IsEmpty());
    // A null argument must not open anything either; the lock of content 1 stays as it was loaded.
    registry().getUnitData(kTable)->setData("InitializeContent", nullptr);
    EXPECT_EQ(manager.getContentLockedData(1)->InitalizeLocked, 1);
}

TEST_F(Catalogue, MarksWhatThePlayerHasDone)
{
    const auto* tutorial = row<TutorialContentData>("GetTutorialContentData", 500);
    const auto* event = FindData::get<EventContent::InfoData>(kTable, "GetCompleteContentData", {{"ContentTutorialId", 11}});
    // Three syncs that must change nothing: a list given to the operation for one record, one
    // record given to the operation for a list, and a content's id where a tutorial's id belongs.
    sync(kTable, "SyncUserTutorial", R"([{"ContentTutorialId": 11}])");
    sync(kTable, "SyncUserTutorialList", R"({"ContentTutorialId": 11})");
    sync(kTable, "SyncUserTutorial", R"({"ContentTutorialId": 500})");
    EXPECT_FALSE(tutorial->isComplete);

    // Entries that are no record or have no id are skipped without losing the valid one after
    // them.
    sync(kTable, "SyncUserTutorialList", R"([7, {}, {"ContentTutorialId": 11}])");
    EXPECT_TRUE(tutorial->isComplete);
    // The tutorial and the complete content share the id 11, but each has its own mark and its own
    // sync.
    EXPECT_FALSE(event->isComplete);
    sync(kTable, "SyncUserCompleteList", R"([{"ContentTutorialId": 11}])");
    EXPECT_TRUE(event->isComplete);

    // Tip 22 comes from tutorial 12, since tips are numbered ten higher, and so belongs to content
    // 300.
    sync(kTable, "SyncUserTip", R"({"ContentTipId": 22})");
    EXPECT_TRUE(row<TipContentData>("GetTipContentData", 300)->isComplete);
    EXPECT_FALSE(row<TipContentData>("GetTipContentData", 500)->isComplete);
}

TEST_F(Catalogue, TakesBothRewardFlagsFromAnAdventureRecord)
{
    const auto flags = [&](int contentId) {
        const ContentData* content = manager.getContentData(contentId);
        return std::pair(content->isRewarded, content->isVipRewarded);
    };
    // ContentId stands for the normal reward. The second record for number 3 lacks it, yet does
    // not take back the flag that the first one set.
    sync(kTable, "SyncUserAdventureList", R"([{"ContentNo": 3, "ContentId": 700}, {"ContentNo": 3}, {"ContentNo": 9, "ContentId": 1}])");
    EXPECT_EQ(flags(700), std::pair(true, false));
    EXPECT_EQ(flags(1), std::pair(false, false)) << "no milestone";

    // A later record replaces both flags together: without a ContentId the normal reward is no
    // longer marked, and VipRewardedId sets the other flag.
    sync(kTable, "SyncUserAdventure", R"({"ContentNo": 3, "VipRewardedId": 7})");
    EXPECT_EQ(flags(700), std::pair(false, true));
}

TEST_F(Catalogue, OffersTheBeginnersRewardUntilItIsCollected)
{
    // Content 11 is not offered; 41100001 is the one with rewards attached.
    EXPECT_THAT(each(manager.getContentCompleteRewardList(), &EventContent::InfoData::ContentTutorialId), ElementsAre(41100001));
    sync(kTable, "SyncUserComplete", R"({"ContentTutorialId": 41100001})");
    EXPECT_THAT(manager.getContentCompleteRewardList(), IsEmpty());
}

TEST_F(Catalogue, MarksTheCartoonsOnceAfterEachStart)
{
    // Stands in for the cartoon table and notes each zone it is asked to mark.
    struct Cartoons : UnitData {
        Cartoons() { add<DB::Op::SetData>("DB::Query::Cartoon::InitializeCartoon", &Cartoons::mark, "Zone"); }
        void clear() override {}
        void mark(int zone) { zones.push_back(zone); }
        std::vector<int> zones;
    };
    const auto& cartoons = replaceTable<Cartoons>(UnitData::Cartoon);
    // The second call must do nothing until dailyReset. With no highest stage given yet, the zone
    // is 1.
    manager.setInitializeCartoon();
    manager.setInitializeCartoon();

    Renew::StageModeData highest;
    highest.ZoneNum = 12;
    StageController::getInstance()->setHighStageData(&highest);
    manager.dailyReset();
    manager.setInitializeCartoon();
    // The controller was given the address of a local variable, so it is cleared before that
    // variable goes out of scope.
    StageController::getInstance()->setHighStageData(nullptr);

    EXPECT_THAT(cartoons.zones, ElementsAre(1, 12));
}

class AdventureClaim : public Catalogue, public PreparedServer {
protected:
    // Prepares the answer to the first request; a test that sends another one has to prepare its
    // answer first.
    AdventureClaim() { willAnswer(0, R"({"ContentNo": 2, "ContentId": 500})"); }

    // The callback may run during this call or some frames later. It stores null when the claim
    // fails, so the size of results shows how often it ran.
    void claim(std::string_view operation, int contentNo)
    {
        FindData::callbackData(kTable, operation, ValueMap{{"ContentNo", contentNo}},
                               [this](void* milestone) { results.push_back(static_cast<AdventureData*>(milestone)); });
    }

    std::vector<AdventureData*> results;
};

TEST_F(AdventureClaim, RequestsOnlyUncollectedRewards)
{
    claim("DoUserAdventureReward", 2);
    frames(5);
    ASSERT_THAT(results, ElementsAre(testing::NotNull()));
    EXPECT_TRUE(results[0]->contentData->isRewarded);
    EXPECT_EQ(results[0]->nextContentData->ContentId, 700);

    results.clear();
    // Number 2 is already collected and 77 does not exist, so both callbacks run at once, without
    // a frame and without a request.
    claim("DoUserAdventureReward", 2);
    claim("DoUserAdventureRewardVIP", 77);
    EXPECT_THAT(results, ElementsAre(nullptr, nullptr));

    // An answer of 5 instead of 0 makes the claim fail, but the request has been sent and counts
    // as the second one.
    willAnswer(5);
    claim("DoUserAdventureRewardVIP", 2);
    frames(5);
    EXPECT_THAT(results, ElementsAre(nullptr, nullptr, nullptr));
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_THAT(requests[0].address, testing::Not(HasSubstr("Vip")));
    EXPECT_THAT(requests[1].address, HasSubstr("Vip"));
}

TEST_F(AdventureClaim, ReturnsNoFreedMilestoneAfterARestart)
{
    claim("DoUserAdventureReward", 2);
    // The tables are cleared while the request is still waiting. The callback must run all the
    // same, with null instead of a pointer to a freed row.
    registry().clearDataBase();
    frames(5);
    EXPECT_THAT(results, ElementsAre(nullptr));
}

using SampleCatalogue = DataTest;

TEST_F(SampleCatalogue, OpensSomethingInEachOfTheFirstZonesAndHasAllItsTextsAndPictures)
{
    loadTables();
    auto& catalogue = DB::table<DB::GameContentDB>();
    // Releases accumulate, so a result that is not empty means that something new opens at this
    // very zone. The first round also takes in the zones below 2.
    for (int zone = 2; zone <= 12; ++zone) EXPECT_THAT(catalogue.release(zone), testing::Not(IsEmpty())) << zone;

    for (const ContentData* content : catalogue.getLockableContents()) {
        EXPECT_TRUE(engine::Files::exists(content->Icon)) << content->Icon;
        // A key without a text comes back unchanged, so a different result shows that the text
        // exists.
        EXPECT_NE(dbText(content->ContentName), content->ContentName);
        for (const auto& key : {content->DetailsText, content->DetailsTextInfo + "_01", content->lockedData->DetailsText}) {
            EXPECT_NE(descriptText(key), key);
        }
    }
}

}  // namespace
