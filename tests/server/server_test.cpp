#include "server/Server.h"

#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <filesystem>

using namespace server;

namespace {

const Route openSession("POST test/Session/{device}", [](Call& call) {
    call.server.player(7)["Device"] = call.text("device");
    call.object = {{"Key", call.server.openSession(7)}};
});
const Route levelUp("POST test/heroes/{player}/{hero}", [](Call& call) {
    Json& level = call.player["Heroes"][call.text("hero")];
    level = level.number() + call.number("levels");
    call.object = {{"Level", level}, {"Wood", call.text("wood")}};
    call.push(11001, {{"Hero", call.number("hero")}});
});
const Route allHeroes("POST test/heroes/{player}/All", [](Call& call) { call.refuse(2006); });
const Route greedy("POST test/greedy/{player}", [](Call& call) {
    call.player["Heroes"]["1001"] = 99;
    call.refuse(2006);
});
const Route file("GET test/file", [](Call& call) { call.file = "0123456789"; });
const Command echo(19999, [](Call& call) { call.reply(19999, call.body.get("Code")); });

struct TestChannel : Channel {
    void send(const std::string& bytes) override { messages.push_back(bytes); }
    void drop() override { dropped = true; }
    std::vector<std::string> messages;
    bool dropped = false;
};

struct LocalServer : testing::Test {
    TemporaryFolder folder;
    std::string file = folder.path("state.json");
    Server server{file, [] { return 1000; }};
    std::string key = post("http://localhost/test/Session/phone%201").get("ResponseObject").get("Key").string();

    Json post(const std::string& address, const std::string& body = {}) { return Json::parse(server.answer({"POST", address, body}).body); }
};

}  // namespace

TEST_F(LocalServer, AnswersWithTheEnvelopeAndOnlyToTheSession)
{
    const Json answer = post("/test/heroes/7/1001/?userKey=" + key + "&levels=3&wood=12E+10");
    EXPECT_EQ(answer.get("ResultCode").number(-1), 0);
    EXPECT_EQ(answer.get("ResponseObject"), (Json{{"Level", 3}, {"Wood", "12E+10"}}));
    EXPECT_TRUE(answer.members().contains("ResultReference"));
    EXPECT_NE(answer.get("RequestMethod").string(), "");

    EXPECT_EQ(post("/test/heroes/7/All?userKey=" + key).get("ResultCode").number(), 2006) << "a written name goes before a place";
    EXPECT_EQ(post("/test/heroes/7/1001?userKey=other").get("ResultCode").number(), 10002);
    EXPECT_EQ(post("/test/heroes/8/1001").get("ResultCode").number(), 10002) << "nobody has this id";
    EXPECT_EQ(post("/erl/cmd/7/19999?userKey=" + key, R"({"Code":"ABC"})").get("ResponseList").text(), R"([[19999,"ABC"]])");
    EXPECT_EQ(server.answer({"GET", "/test/unknown", ""}).status, 404);
}

TEST_F(LocalServer, HasEveryChangeInItsFileBeforeItAnswers)
{
    post("/test/heroes/7/1001?levels=1&userKey=" + key);
    post("/test/heroes/7/1001?levels=2&userKey=" + key);
    post("/test/greedy/7?userKey=" + key);
    EXPECT_EQ(server.player(7).get("Heroes").get("1001").number(), 3) << "a refusal takes everything back";
    Server next(file, [] { return 2000; });
    EXPECT_EQ(next.player(7).get("Heroes").get("1001").number(), 3);
    EXPECT_EQ(next.player(7).get("Device").string(), "phone 1");
    EXPECT_NE(next.openSession(7), key);
}

TEST_F(LocalServer, RefusesWhatItCannotSave)
{
    std::filesystem::create_directory(file + ".new");
    EXPECT_NE(post("/test/heroes/7/1001?levels=3&userKey=" + key).get("ResultCode").number(), 0);
    EXPECT_TRUE(server.player(7).get("Heroes").isNull());
    std::filesystem::remove(file + ".new");
}

TEST_F(LocalServer, NeverWritesOverADamagedFile)
{
    const std::string damaged = folder.write("damaged.json", R"({"Players":{"7":)");
    Server(damaged, [] { return 0; }).player(8);
    EXPECT_EQ(std::filesystem::file_size(damaged + ".damaged"), 16u);
}

TEST_F(LocalServer, ServesThePartOfAFileThatIsAskedFor)
{
    const std::tuple<const char*, int, const char*> cases[] = {
        {"", 200, "0123456789"},
        {"range: bytes=7-", 206, "789"},
        {"Range: bytes=2-3", 206, "23"},
        {"Range: bytes=8-99", 206, "89"},
        {"Range: bytes=10-", 416, ""},
        {"Range: bytes=3-2", 416, ""},
        {"Range: bytes=x", 200, "0123456789"},
    };
    for (const auto& [range, status, body] : cases) {
        const Reply reply = server.answer({"GET", "/test/file", "", {range}});
        EXPECT_EQ(reply.status, status) << range;
        EXPECT_EQ(reply.body, body) << range;
    }
}

TEST_F(LocalServer, PushesToTheChannelThatLoggedIn)
{
    const auto stranger = std::make_shared<TestChannel>(), channel = std::make_shared<TestChannel>();
    server.received(stranger, R"({"Cmd":10007,"Data":{"UserId":7,"UserKey":"wrong"}})");
    server.received(channel, R"({"Cmd":10007,"Data":{"UserId":7,"UserKey":")" + key + R"("}})");
    server.received(channel, R"({"Cmd":10006})");
    post("/test/heroes/7/1001?userKey=" + key);
    EXPECT_TRUE(stranger->dropped);
    ASSERT_EQ(channel->messages.size(), 1u);
    EXPECT_EQ(channel->messages[0], R"({"ResponseList":[[11001,{"Hero":1001}]],"ResultCode":0})");

    server.closed(channel);
    post("/test/heroes/7/1001?userKey=" + key);
    EXPECT_EQ(channel->messages.size(), 1u);
}

TEST_F(LocalServer, FailsAsAsked)
{
    server.fail({.path = "Session", .times = 2, .status = 500});
    server.fail({.path = "heroes", .delay = 3, .cut = true, .damaged = true});
    EXPECT_EQ(server.answer({"POST", "/test/Session/x", ""}).status, 500);
    EXPECT_EQ(server.answer({"POST", "/test/Session/x", ""}).status, 500);
    EXPECT_EQ(server.answer({"POST", "/test/Session/x", ""}).status, 200);
    const Reply reply = server.answer({"POST", "/test/heroes/7/1", ""});
    EXPECT_TRUE(reply.cut);
    EXPECT_EQ(reply.delay, 3);
    EXPECT_TRUE(Json::parse(reply.body).isNull());
    EXPECT_FALSE(Json::parse(server.answer({"POST", "/test/heroes/7/1", ""}).body).isNull());
}
