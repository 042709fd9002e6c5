#include "app/PlayerPrefs.h"
#include "net/FailedRequests.h"
#include "net/SyncResController.h"
#include "net/V2ErlHttp.h"
#include "tests/net/ConnectionTest.h"

using namespace engine;
using DB::UnitData;
using testing::ElementsAre;

namespace {

class ResourceSync : public ConnectionTest {
public:
    ResourceSync() { signIn(); }
    ~ResourceSync() override { UserResourceManager::getInstance()->dailyReset(); }

    static SyncResController& sync() { return *SyncResController::getInstance(); }
    SyncResController::Done counted()
    {
        return [this] { ++done; };
    }

    /// The requests since the last call, each by the name after "/api/User/".
    std::vector<std::string> asked()
    {
        std::vector<std::string> names;
        const auto requests = wiretap.requests();
        for (; seen_ < requests.size(); ++seen_) names.push_back(split(requests[seen_].target().substr(1), "/").at(2));
        return names;
    }

    int done = 0;

private:
    std::size_t seen_ = 4;  // the login
};

}  // namespace

TEST_P(EitherWay, AFullSyncAddsUnsentProgressToTheServersCounts)
{
    signIn();
    server::setOwned(player(), server::Wood, 0, 5);
    server::setOwned(player(), server::KCoin, 0, 5e9);
    auto* prefs = PlayerPrefs::getInstance();
    prefs->setForKey("local.save.wood", "3");
    prefs->setForKey("local.save.kcoin", 4000);
    prefs->setForKey("local.save.dungeonkey", 1);
    prefs->setForKey("local.save.ruby", 50);

    for (int round = 0; round < 2; ++round) {
        int done = 0;
        SyncResController::getInstance()->syncResource(ResType::All, [&] { ++done; });
        settle();
        EXPECT_EQ(done, 1);
        EXPECT_EQ(shownAmount(ItemCategory::Wood), 8);
        EXPECT_EQ(shownAmount(ItemCategory::DungeonKey), 11);
        EXPECT_EQ(shownAmount(ItemCategory::Ruby), 300);
        EXPECT_TRUE(UserResourceManager::getInstance()->getUserResCnt(0, ItemCategory::KCoin, FloatsInteger()) ==
                    FloatsInteger("5000004E+3"));
    }
    EXPECT_EQ(prefs->getForKey("local.save.wood", "0"), "3");
    EXPECT_EQ(wiretap.requests().back().body,
              R"({"Cmds":[{"Cmd":10079},{"Cmd":10034,"Arg":{"Sync":1}},{"Cmd":10031,"Arg":{"Sync":1}},{"Cmd":10032,"Arg":{"Sync":1}},)"
              R"({"Cmd":10033,"Arg":{"Sync":1}},{"Cmd":10038,"Arg":{"Sync":1}},{"Cmd":10084},{"Cmd":10044},{"Cmd":10086},{"Cmd":10085}]})");

    GameServer::V2ErlHttp::routeCmdsByResponseList(json::parse(R"([[10079,{"List":[{}]}]])"));
    EXPECT_EQ(shownAmount(ItemCategory::Ruby), 300) << "an empty record doesn't mean an empty purse";
}

TEST_F(ConnectionTest, ASyncWithNothingToReadEndsAtOnceAndAFailedOneEndsToo)
{
    int done = 0;
    auto* sync = SyncResController::getInstance();
    sync->syncResource(ResType(5), [&] { ++done; });
    sync->syncResourceByV2Type(V2Type::HttpGameVersion, [&] { ++done; });
    EXPECT_EQ(done, 2);

    wiretap.answerNextWith(envelope(2001));
    sync->syncAll([&] { ++done; });
    settle();
    EXPECT_EQ(done, 3);

    wiretap.answerNextWith(envelope(0));
    GameServer::Cmd10Send::send10012(std::array{10054, -1, 10054}, {});
    settle();
    EXPECT_EQ(wiretap.requests().back().body, R"({"Cmds":[{"Cmd":10054},{"Cmd":-1},{"Cmd":10054}]})");
}

TEST_F(ResourceSync, EachCountCanBeReadAloneAndWithAllTheOthers)
{
    struct Case {
        ResType type;
        int category;
        DB::Struct::OwnedItem record = {};
    };
    Case cases[] = {{ResType::Goods, ItemCategory::Goods},
                    {ResType::HeroStones, ItemCategory::Stone},
                    {ResType::RelicStones, ItemCategory::RelicStone},
                    {ResType::Tickets, ItemCategory::Ticket}};
    constexpr int kItem = 7;
    for (auto& [type, category, record] : cases) {
        record = {.Id = kItem, .ItemCategory = category};
        UserResourceManager::getInstance()->initUserRes(category, &record);
        server::setOwned(player(), category, kItem, category);
        sync().syncResource(type, counted());
        settle();
        EXPECT_EQ(record.Quantity, category);
        server::setOwned(player(), category, kItem, category + 1);
    }
    server::setOwned(player(), server::Ruby, 0, 12);
    sync().syncBasic(counted());
    settle();
    EXPECT_EQ(shownAmount(ItemCategory::Ruby), 12);
    EXPECT_EQ(done, 5);

    sync().syncAll();
    settle();
    for (const Case& each : cases) EXPECT_EQ(each.record.Quantity, each.category + 1);
}

TEST_F(ResourceSync, OnlyAnEmptyListOfStonesIsAFailure)
{
    EXPECT_EQ(ask(V2Type::SyncGoodsRes), 0);
    EXPECT_EQ(ask(V2Type::SyncStoneRes), 0) << "the local server sends no list to a player without stones";
    wiretap.answerNextWith(envelope(0, R"("ResponseList":[])"));
    EXPECT_EQ(ask(V2Type::SyncStoneRes), -1);
}

TEST_F(ResourceSync, TheRecordsOfTheGameModesReachTheirTables)
{
    ListeningTables tables;
    tables.listen(UnitData::Mode, {"SyncUserTreasureTicketList", "RenewSyncUserDailyDungeonNow"});
    tables.listen(UnitData::Tower, {"SyncUserTowerList"});
    wiretap.answerNextWith(envelope(0, R"("ResponseList":[])"));
    sync().syncResource(ResType::TreasureDungeon, counted());
    settle();
    EXPECT_THAT(tables.log, testing::IsEmpty());

    int tickets = 0;
    for (const ResType type : {ResType::TreasureDungeon, ResType::DailyDungeon, ResType::Tower}) {
        wiretap.answerNextWith(envelope(0, engine::format(R"("ResponseList":[{"EnterTicket":%d}])", ++tickets)));
        sync().syncResource(type, counted());
        settle();
    }
    EXPECT_THAT(tables.log, ElementsAre(R"(SyncUserTreasureTicketList [{"EnterTicket":1}])",
                                        R"(RenewSyncUserDailyDungeonNow [{"EnterTicket":2}])", R"(SyncUserTowerList [{"EnterTicket":3}])"));
    EXPECT_EQ(done, 4);
}

TEST_F(ResourceSync, AfterARequestItsChangesAreRead)
{
    const std::pair<std::vector<int>, std::vector<std::string>> chains[] = {
        {{34, 37}, {"ItemStoneRelics"}},     {{35, 36, 38, 54, 66, 72, 76, 79}, {"Infos"}},
        {{43}, {"Infos", "ItemStones"}},     {{51, 52}, {"Infos", "ItemStones", "ItemTickets"}},
        {{65, 143}, {"Infos", "itemgoods"}}, {{67, 80}, {"ItemTickets"}},
    };
    for (const auto& [kinds, reads] : chains) {
        for (const int kind : kinds) {
            done = 0;
            sync().syncResourceByV2Type(V2Type(kind), counted());
            settle();
            EXPECT_EQ(asked(), reads) << kind;
            EXPECT_EQ(done, 1) << kind;
        }
    }
}

TEST_F(ResourceSync, AChainContinuesAfterARefusalAndWaitsForARetry)
{
    wiretap.answerNextWith(envelope(2001));
    server().fail({.path = "ItemStones", .status = 0});
    sync().syncResourceByV2Type(V2Type::CraftSelect, counted());
    settle();
    EXPECT_THAT(asked(), ElementsAre("Infos", "ItemStones"));
    EXPECT_EQ(done, 0);

    Events::send("RetryRequest", FailedRequests::getInstance()->first());
    settle();
    EXPECT_THAT(asked(), ElementsAre("ItemStones", "ItemTickets"));
    EXPECT_EQ(done, 1);
}

TEST_F(ResourceSync, AFullSyncLetsTheGameGoOnEvenIfAChangeHasPutItOutOfDate)
{
    server().fail({.path = "10012", .delay = 1});
    server().fail({.path = "Reviewed", .delay = 3});
    server::setOwned(player(), server::Ruby, 0, 12);
    const int rubies = shownAmount(ItemCategory::Ruby);
    sync().syncAll(counted());
    V2SM::getInstance()->send(V2Type::UserReviewed);
    play(2);
    EXPECT_EQ(done, 1);
    EXPECT_EQ(shownAmount(ItemCategory::Ruby), rubies);
    play(3);
    EXPECT_EQ(done, 1);
}
