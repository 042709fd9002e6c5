#include "engine/storage/Config.h"
#include "net/SWebSocket.h"
#include "net/V2ErlHttp.h"
#include "tests/Certificate.h"
#include "tests/net/ConnectionTest.h"

using namespace engine;
using DB::UnitData;
using testing::ElementsAre;

namespace {

constexpr const char* kHeartbeat = R"({"Cmd":10006})";

void route(const std::string& list) { GameServer::V2ErlHttp::routeCmdsByResponseList(json::parse(list)); }

std::string purse(int rubies) { return format(R"([[10079,{"List":[{"Gold":"1","Wood":"1","Ruby":%d}]}]])", rubies); }

}  // namespace

TEST_P(EitherWay, ThePushChannelLogsInFirstAndAgainAfterABreak)
{
    signIn();
    auto* channel = SWebSocket::getInstance();
    const std::string login = R"({"Cmd":10007,"Data":{"UserId":1001,"UserKey":")" + session().getSession() + R"("}})";
    channel->heartbeat();
    channel->send10007();
    ASSERT_TRUE(waitUntil([&] { return wiretap.messages().size() == 2; }));
    EXPECT_THAT(wiretap.messages(), ElementsAre(login, kHeartbeat));

    server().dropChannels();
    ASSERT_TRUE(waitUntil([&] {
        channel->heartbeat();
        return std::ranges::count(wiretap.messages(), login) == 2;
    }));
    server().push(1001, 10079, server::Json::parse(R"({"List":[{"Gold":"1","Wood":"1","Ruby":77}]})"));
    EXPECT_TRUE(waitUntil([] { return shownAmount(ItemCategory::Ruby) == 77; }));
}

TEST_F(ConnectionTest, NothingOvertakesTheLoginOnAChannelThatHasJustOpened)
{
    session().setSession("a\"b\\");
    SWebSocket::getInstance()->send10007();
    frames();  // open, but not reported yet
    SWebSocket::getInstance()->heartbeat();
    frames(3);
    EXPECT_THAT(wiretap.messages(), ElementsAre(R"({"Cmd":10007,"Data":{"UserId":0,"UserKey":"a\"b\\"}})", kHeartbeat));
}

TEST_F(ConnectionTest, OnlyAWellFormedPushOnTheCurrentChannelIsCarriedOut)
{
    signIn();
    SWebSocket::getInstance()->send10007();
    frames(4);
    const auto rubiesAfter = [&](const std::string& message) {
        wiretap.push(message);
        frames();
        return shownAmount(ItemCategory::Ruby);
    };
    EXPECT_EQ(rubiesAfter(R"({"ResponseList":)" + purse(1) + "}"), 300);
    EXPECT_EQ(rubiesAfter(R"({"ResultCode":0,"ResponseList":)" + purse(2) + "}{}"), 300);
    EXPECT_EQ(rubiesAfter("\xEF\xBB\xBF{\"ResultCode\":2001,\"ResponseList\":" + purse(3) + "}"), 3);

    wiretap.push(R"({"ResultCode":0,"ResponseList":)" + purse(4) + "}");
    server().dropChannels();
    SWebSocket::getInstance()->dailyReset();
    SWebSocket::getInstance()->send10007();
    frames(4);
    EXPECT_EQ(shownAmount(ItemCategory::Ruby), 3);
    EXPECT_EQ(rubiesAfter(R"({"ResultCode":0,"ResponseList":)" + purse(5) + "}"), 5) << "the old channel's end has left the new one alone";
}

TEST_F(ConnectionTest, CommandsRunInTheirOrder)
{
    ListeningTables tables;
    tables.listen(UnitData::PvP, {"SyncRewardData", "SyncUserPartyData", "SyncPrevSeeznRank", "SyncUserData"});
    tables.listen(UnitData::Goods, {"SyncGoodsList"});
    tables.listen(UnitData::Equipment, {"DB::Query::Item::SyncAutoItemUpgrade", "SyncItemList"});
    route(
        R"([[12001,{"List":[1]}],[10081,{"List":[2,3]}],[10082,{"List":[]}],[10083,{"List":[8,9]}],[10083,{}],[10084,{"List":[{"MMR":7}]}],[13001,{}],[-10083,{}],[10083],"x",)"
        R"([10034,{"Sync":false,"List":[4]}],[10034,{"List":[5]}],[10039,{"List":[6]}]])");
    EXPECT_THAT(tables.log, ElementsAre("DB::Query::Item::SyncAutoItemUpgrade [1]", "SyncRewardData 2", "SyncRewardData 3",
                                        "SyncPrevSeeznRank 8", R"(SyncUserData {"MMR":7})", "SyncGoodsList [5]"));
}

TEST_F(ConnectionTest, TheSnapshotFeedsItsOwnTablesAndRoutesTheRest)
{
    ListeningTables tables;
    tables.listen(UnitData::Artifact, {"SyncItemList"});
    tables.listen(UnitData::Goods, {"SyncGoodsList"});
    tables.listen(UnitData::Tower, {"SyncEnterTicketCostList"});
    tables.listen(UnitData::Mode, {"RenewSyncBuyTicketCost"});
    wiretap.answerNextWith(envelope(0, R"("ResponseList":[[10112,{"List":[1]}],[10034,{"List":[2]}],[10130,{"List":[3]}],[10036,{}]])"));
    EXPECT_EQ(ask(V2Type::ErlUserInitData), 0);
    EXPECT_THAT(tables.log,
                ElementsAre("SyncEnterTicketCostList [1]", "RenewSyncBuyTicketCost [1]", "SyncGoodsList [2]", "SyncItemList []"));
}

TEST_F(ConnectionTest, SomeAnswersArePublishedAfterTheirCommandsHaveRun)
{
    signIn();
    std::vector<std::string> published;
    const auto note = [&](const Payload& list) { published.push_back(toText(shownAmount(ItemCategory::Ruby)) + " " + list.text()); };
    const Subscription giftCode = Events::listen("rec.http.msg.list11022", note);
    const Subscription purseOnly = Events::listen("rec.http.msg.list10079", note);
    wiretap.answerNextWith(envelope(0, R"("ResponseObject":{}, "ResponseList": )" + purse(9)));
    EXPECT_EQ(command(11022), -1) << "a command's answer has no object";
    EXPECT_EQ(command(10079), 0);
    EXPECT_THAT(published, ElementsAre("9 " + purse(9)));
}

TEST_F(ConnectionTest, TheSessionKeyIsNeverSentToAPlainAddress)
{
    allowWarning("is refused");
    auto* configuration = QXServerManager::getInstance();
    const std::string original = configuration->getGameURL();
    EXPECT_EQ(command(10001), 0) << "asked before the login";
    for (const char* data :
         {"{}", R"({"GameServerUrl":""})", R"({"GameServerUrl":"https://"})", R"({"GameServerUrl":"http://plain.example"})"}) {
        route(format("[[10001,%s]]", data));
        EXPECT_EQ(configuration->getGameURL(), original) << data;
    }
    route(R"([[10001,{"GameServerUrl":"https://other.example/"}]])");
    ask(V2Type::HttpGameVersion);
    EXPECT_THAT(wiretap.requests().back().address, testing::StartsWith("https://other.example/api/"));
}

TEST_F(ConnectionTest, AnEncryptedServerIsTrustedByTheCertificatesThatTheConfigurationNames)
{
    const auto files = makeCertificate(dataFolder(), "own", "IP:127.0.0.1");
    const auto configure = [](const ValueMap& settings) {
        Config::setOverrides(settings);
        Config::load();
        QXServerManager::getInstance()->init();
    };
    listener = server::Listener::open(wiretap, files);
    Transport::use(std::make_unique<NetTransport>());
    configure({{"server.game.url", listener->address()}});
    EXPECT_EQ(ask(V2Type::HttpGameVersion), std::nullopt);

    configure({{"server.game.url", listener->address()}, {"server.certificates", files.certificate}});
    signIn();
    SWebSocket::getInstance()->send10007();
    EXPECT_TRUE(waitUntil([&] { return wiretap.messages().size() == 1; }));
    configure({});
}

TEST_F(ConnectionTest, ASpinOfTheWheelCostsTheSameOnBothSides)
{
    signIn();
    player()["HighestZone"] = 13;
    int spins = 0;
    const Subscription spun = Events::listen("recv11042", [&](const Payload&) { ++spins; });
    EXPECT_EQ(command(11042), 0);
    EXPECT_EQ(shownAmount(ItemCategory::Ruby), 200);
    EXPECT_EQ(spins, 1);

    UserResourceManager::getInstance()->setBasicRes(ItemCategory::Ruby, 2'000'000'000, 0, true);
    route(R"([[11042,{"Cost":[{"ItemCategory":3993,"Quantity":"1234567E+3"},{"ItemCategory":3993,"Quantity":"12345678"}]}]])");
    EXPECT_EQ(shownAmount(ItemCategory::Ruby), 2'000'000'000 - 1'234'567'000 - 12'345'678);
}
