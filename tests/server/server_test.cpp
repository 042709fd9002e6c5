/*
 * Checks the server from inside the process: requests go straight to Server::answer and channel
 * messages to Server::received. Small routes and one command are registered as globals and act on
 * player records, so that the tests can watch sessions, saving, retries, pushes and staff
 * commands. Each LocalServer test begins with a new folder, a server on it and an open session of
 * player 7. Restarts after a kill are played by copying the database and its log while the first
 * server still runs, then opening a second server on the copies. One test needs no server and
 * compares Amount with FloatsInteger.
 */
#include "server/Server.h"

#include "foundation/FloatsInteger.h"
#include "server/Amount.h"
#include "server/Player.h"
#include "tests/EngineTest.h"
#include "tests/FullDisk.h"
#include "tests/RealTime.h"
#include "tests/TemporaryFolder.h"

#include <fcntl.h>
#include <sys/stat.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <future>

using namespace server;
using namespace std::string_literals;

namespace {

// Whatever the device, the session belongs to player 7, whose record keeps the latest device name.
// Later tests read that name to see which request was saved last.
const Route openSession("POST test/Session/{device}", [](Call& call) {
    call.server.player(7)["Device"] = call.text("device");
    call.object = {{"Key", call.server.openSession(7)}};
});
// The wood amount goes back as text, so that a value such as 12E+10 shows whether the plus sign
// survived the query. The push lets a test see whether a change was announced.
const Route levelUp("POST test/heroes/{player}/{hero}", [](Call& call) {
    Json& level = call.player["Heroes"][call.text("hero")];
    level = level.number() + call.number("levels");
    call.object = {{"Level", level}, {"Wood", call.text("wood")}};
    call.push(11001, {{"Hero", call.number("hero")}});
});
const Route allHeroes("POST test/heroes/{player}/All", [](Call& call) { call.refuse(2006); });
// Changes the record before refusing: if the change were kept, the level would read 99 afterwards.
const Route greedy("POST test/greedy/{player}", [](Call& call) {
    call.player["Heroes"]["1001"] = 99;
    call.refuse(2006);
});
// Atomic because the handler counts on one thread while a test polls from another.
std::atomic<int> filesAsked = 0;
const Route file("GET test/file/{name}", [](Call& call) {
    call.file = call.text("name");
    ++filesAsked;
});
// std::stoll throws on text without digits, so this handler ends by an exception after it has
// already changed the record.
const Route faulty("POST test/faulty/{player}", [](Call& call) {
    call.player["Heroes"]["1001"] = 99;
    std::stoll("no number");
});
// Touches no player data, so the tests also use it as a plain read.
const Command echo(19999, [](Call& call) { call.reply(19999, call.body.get("Code")); });

struct TestChannel : Channel {
    void send(const std::string& bytes) override { messages.push_back(bytes); }
    void drop() override { dropped = true; }
    std::vector<std::string> messages;
    bool dropped = false;
};

// The temporary stream lives until the string is built. A file that can't be opened gives an empty
// string.
std::string bytesOf(const std::string& name) { return {std::istreambuf_iterator(std::ifstream(name).rdbuf()), {}}; }

// The order of the members matters: each initializer uses those above it, and the server is
// destroyed before its folder.
struct LocalServer : EngineTest {
    TemporaryFolder folder;
    std::string file = folder.path("state.db");
    Server server{file, [] { return 1000; }};
    std::string key = post("http://localhost/test/Session/phone%201").get("ResponseObject").get("Key").string();

    Json post(const std::string& address, const std::string& body = {}) { return Json::parse(server.answer({"POST", address, body}).body); }

    // Slashes are escaped so that a whole path fits into the single {name} part: /tmp/pack becomes
    // /test/file/%2Ftmp%2Fpack.
    static std::string addressOf(const std::string& served)
    {
        std::string address = "/test/file/";
        for (const char letter : served) address += letter == '/' ? "%2F" : std::string(1, letter);
        return address;
    }

    // Copies the files while the server is still open, so nothing that it would write on closing
    // is in them. The log must carry the name of the copied database plus -wal to be found beside
    // it.
    std::string filesAsAKillLeavesThem()
    {
        folder.write("killed.db-wal", bytesOf(file + "-wal"));
        return folder.write("killed.db", bytesOf(file));
    }
};

}  // namespace

TEST_F(LocalServer, AnswersWithTheEnvelopeAndOnlyToTheSession)
{
    const Json answer = post("/test/heroes/7/1001/?userKey=" + key + "&levels=3&wood=12E+10");
    // The fallback of -1 keeps a missing code from passing as 0, which means success.
    EXPECT_EQ(answer.get("ResultCode").number(-1), 0);
    EXPECT_EQ(answer.get("ResponseObject"), (Json{{"Level", 3}, {"Wood", "12E+10"}}));
    EXPECT_TRUE(answer.members().contains("ResultReference"));
    EXPECT_NE(answer.get("RequestMethod").string(), "");

    EXPECT_EQ(post("/test/heroes/7/All?userKey=" + key).get("ResultCode").number(), 2006) << "a literal name is preferred to a {name}";
    EXPECT_EQ(post("/test/heroes/7/1001?userKey=other").get("ResultCode").number(), 10002);
    EXPECT_EQ(post("/test/heroes/8/1001").get("ResultCode").number(), 10002) << "nobody has this id";
    EXPECT_EQ(post("/erl/cmd/7/19999?userKey=" + key, R"({"Code":"ABC"})").get("ResponseList").text(), R"([[19999,"ABC"]])");
    EXPECT_EQ(server.answer({"GET", "/test/unknown", ""}).status, 404);
}

// The levels add up to 1 + 2 = 3, and the refused 99 must leave no trace in memory or in the
// copied files.
TEST_F(LocalServer, SavesEveryChangeBeforeItAnswers)
{
    post("/test/heroes/7/1001?levels=1&userKey=" + key);
    post("/test/heroes/7/1001?levels=2&userKey=" + key);
    post("/test/greedy/7?userKey=" + key);
    EXPECT_EQ(server.player(7).get("Heroes").get("1001").number(), 3) << "a refusal undoes everything";
    Server next(filesAsAKillLeavesThem(), [] { return 2000; });
    EXPECT_EQ(next.player(7).get("Heroes").get("1001").number(), 3);
    EXPECT_EQ(next.player(7).get("Device").string(), "phone 1");
    EXPECT_NE(next.openSession(7), key);
}

// Keys a and b raise the level once each, to 2. The repeated a must bring back the first answer
// from the copied files, although the session is a new one, and leave the level at 2.
TEST_F(LocalServer, CarriesOutARetryOnceEvenAfterARestartAndANewLogin)
{
    const auto levelUp = [](Server& at, const std::string& session, const char* repetition) {
        return at.answer({"POST", "/test/heroes/7/1?levels=1&userKey=" + session, "", {"Idempotency-Key: "s + repetition}}).body;
    };
    const std::string first = levelUp(server, key, "a");
    EXPECT_NE(levelUp(server, key, "b"), first);
    Server next(filesAsAKillLeavesThem(), [] { return 2000; });
    EXPECT_EQ(levelUp(next, next.openSession(7), "a"), first);
    EXPECT_EQ(next.player(7).get("Heroes").get("1").number(), 2);
    EXPECT_NE(levelUp(next, key, "a"), first) << "not to an ended session";
}

TEST_F(LocalServer, RefusesAndPushesNothingWhenItCannotSave)
{
    const auto channel = std::make_shared<TestChannel>();
    // Logs the channel in first, so that a push for the failed change would have somewhere to go.
    server.received(channel, R"({"Cmd":10007,"Data":{"UserId":7,"UserKey":")" + key + R"("}})");
    auto full = std::make_unique<FullDisk>(1);
    // Both answers are collected while the disk counts as full; the checks come after it is
    // released.
    const Json change = post("/test/heroes/7/1001?levels=3&userKey=" + key), read = post("/erl/cmd/7/19999?userKey=" + key);
    full.reset();

    EXPECT_NE(change.get("ResultCode").number(), 0);
    EXPECT_EQ(read.get("ResultCode").number(-1), 0) << "a read writes nothing";
    EXPECT_TRUE(server.player(7).get("Heroes").isNull());
    EXPECT_TRUE(channel->messages.empty());
}

TEST_F(LocalServer, ADamagedRecordFailsOnlyTheRequestThatReadsIt)
{
    EXPECT_NE(post("/test/faulty/7?userKey=" + key).get("ResultCode").number(), 0);
    EXPECT_TRUE(server.player(7).get("Heroes").isNull());
    EXPECT_EQ(post("/erl/cmd/7/19999?userKey=" + key).get("ResultCode").number(-1), 0);
}

TEST_F(LocalServer, NeverUsesOrWritesAFileThatIsDamagedOrInUse)
{
    const auto now = [] { return 0; };
    // The fixture's own server still holds this file.
    EXPECT_FALSE(Server(file, now).isUsable());

    // The temporary server is gone at the end of the statement, so the file is complete when it is
    // read below.
    Server(folder.path("sound.db"), now).player(8)["Ruby"] = 300;
    const std::string sound = bytesOf(folder.path("sound.db"));
    std::string flipped = sound;
    // Turns the 3 into a 2: 300 becomes 200, which is still well-formed and can't be noticed by
    // parsing alone.
    flipped[sound.find("300")] ^= 1;
    for (const std::string& damaged : {flipped, sound.substr(0, sound.size() / 2), "{}"s, ""s}) {
        const std::string name = folder.write("damaged.db", damaged);
        EXPECT_EQ(Server(name, now).answer({"POST", "/test/Session/x"}).status, 503);
        // The server has been destroyed by now, so this covers writes on closing as well as on
        // opening.
        EXPECT_EQ(bytesOf(name), damaged);
    }
}

TEST_F(LocalServer, RefusesWebPagesAndHugeBodies)
{
    // This request and the next differ in the Host name alone, so the name decides between 200 and
    // 403.
    EXPECT_EQ(server.answer({"POST", "/local/drop", "", {"Host: 127.0.0.1:9010"}}).status, 200);
    EXPECT_EQ(server.answer({"POST", "/local/drop", "", {"Host: evil.example:9010"}}).status, 403);
    EXPECT_EQ(server.answer({"POST", "/erl/cmd/0/19999", std::string(1 << 20, ' ')}).status, 413);
}

TEST_F(LocalServer, RunsStaffCommandsForStaffOnlyAndAllOrNone)
{
    const auto command = [&](const char* text) {
        return post("/erl/cmd/7/10002?userKey=" + key, Json{{"GmStr", text}}.text()).get("ResultCode").number();
    };
    EXPECT_NE(command("set_res,Ruby,5"), 0);
    server.player(7)["Staff"] = 1;
    // The first command is valid by itself; Ruby staying at 0 shows that the unknown second one
    // stops both.
    EXPECT_NE(command("set_res,Ruby,6;no_such_command"), 0);
    EXPECT_EQ(owned(server.player(7), Ruby), 0);
    EXPECT_EQ(command("set_res,Ruby,7; set_res,Gold,2E+20"), 0);
    EXPECT_EQ(owned(server.player(7), Ruby), 7);
    EXPECT_EQ(owned(server.player(7), Gold), 2e20);
}

// FloatsInteger serves as the reference for all 100 pairs. The amounts lie on both sides of seven
// digits, and the largest are far beyond the range of a double.
TEST(Amount, CalculatesLikeTheGamesPurse)
{
    const char* amounts[] = {"0", "1", "999", "1234567", "9999999", "12345678", "9876543E+3", "5E+15", "1234567E+400", "7654321E+398"};
    for (const char* a : amounts) {
        for (const char* b : amounts) {
            const FloatsInteger left{std::string_view(a)}, right{std::string_view(b)};
            EXPECT_EQ(Amount(a) + Amount(b), Amount((left + right).toStrJSON())) << a << " + " << b;
            EXPECT_EQ(Amount(a) < Amount(b), left < right) << a << " < " << b;
            // Subtracts only where the result isn't negative, and takes it through text() to check
            // that form too.
            if (right <= left) EXPECT_EQ(Amount((Amount(a) - Amount(b)).text()), Amount((left - right).toStrJSON())) << a << " - " << b;
        }
    }
}

TEST_F(LocalServer, SendsTheRequestedPartOfAFile)
{
    // The ten bytes have offsets 0 to 9. An end beyond them is clipped, so 8-99 gives 89; a start
    // at 10 or a reversed range gives 416; a range that can't be read is ignored and the whole
    // file is sent.
    const std::tuple<const char*, int, const char*> cases[] = {
        {"", 200, "0123456789"},
        {"range: bytes=7-", 206, "789"},
        {"Range: bytes=2-3", 206, "23"},
        {"Range: bytes=8-99", 206, "89"},
        {"Range: bytes=10-", 416, ""},
        {"Range: bytes=3-2", 416, ""},
        {"Range: bytes=x", 200, "0123456789"},
    };
    const std::string address = addressOf(folder.write("pack", "0123456789"));
    for (const auto& [range, status, body] : cases) {
        const Reply reply = server.answer({"GET", address, "", {range}});
        EXPECT_EQ(reply.status, status) << range;
        EXPECT_EQ(reply.content(), body) << range;
    }
}

TEST_F(LocalServer, NobodyWaitsWhileAFileIsRead)
{
    const std::string slow = folder.path("slow");
    ASSERT_EQ(mkfifo(slow.c_str(), 0600), 0);
    // The counter is shared by the whole program, so it may hold requests of earlier tests.
    filesAsked = 0;
    const auto file = std::async(std::launch::async, [&] { server.answer({"GET", addressOf(slow)}); });
    EXPECT_TRUE(waitUntil([] { return filesAsked > 0; }));  // it now waits until somebody writes to the pipe
    const auto other = std::async(std::launch::async, [&] { post("/test/heroes/7/1001?userKey=" + key); });
    // If the server held a lock during the blocked read, this request would still be waiting after
    // ten seconds.
    EXPECT_EQ(other.wait_for(std::chrono::seconds(10)), std::future_status::ready);
    // Opening the pipe for both directions doesn't wait for the other end on Linux, and it
    // releases the blocked reader. Closing it before the wait could strand a reader that has yet
    // to open the pipe.
    const int writer = open(slow.c_str(), O_RDWR);
    file.wait();
    close(writer);
}

TEST_F(LocalServer, PushesToTheChannelThatLoggedIn)
{
    const auto stranger = std::make_shared<TestChannel>(), channel = std::make_shared<TestChannel>();
    server.received(stranger, R"({"Cmd":10007,"Data":{"UserId":7,"UserKey":"wrong"}})");
    server.received(channel, R"({"Cmd":10007,"Data":{"UserId":7,"UserKey":")" + key + R"("}})");
    // Brings no message to the channel: the one counted below is the push.
    server.received(channel, R"({"Cmd":10006})");
    post("/test/heroes/7/1001?userKey=" + key);
    EXPECT_TRUE(stranger->dropped);
    ASSERT_EQ(channel->messages.size(), 1u);
    EXPECT_EQ(channel->messages[0], R"({"ResponseList":[[11001,{"Hero":1001}]],"ResultCode":0})");

    const auto newer = std::make_shared<TestChannel>();
    server.received(newer, R"({"Cmd":10007,"Data":{"UserId":7,"UserKey":")" + key + R"("}})");
    EXPECT_TRUE(channel->dropped) << "a player has one";
    server.closed(newer);
    post("/test/heroes/7/1001?userKey=" + key);
    // The total stays at 1: after the newer channel closes, the push reaches neither it nor the
    // one it replaced.
    EXPECT_EQ(channel->messages.size() + newer->messages.size(), 1u);
}

TEST_F(LocalServer, MisbehavesOnRequest)
{
    server.fail({.path = "Session", .times = 2, .status = 500});
    // Without a number of times the rule is used up by one request, as the last check shows.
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

// Forty players are created, each under its own key, before the first request is repeated. Its
// answer must still be kept then.
TEST_F(LocalServer, KeepsANewPlayersLostAnswerHoweverManyComeAfterwards)
{
    const auto create = [&](int phone) {
        return server
            .answer({"POST", "/api/User/Infos/Create/2/phone" + std::to_string(phone), "", {"Idempotency-Key: " + std::to_string(phone)}})
            .body;
    };
    const std::string first = create(0);
    for (int phone = 1; phone < 40; ++phone) create(phone);
    EXPECT_EQ(create(0), first);
}

TEST_F(LocalServer, ReportsADamagedOrMissingLogOfAKilledServer)
{
    const auto levelUp = [&] { post("/test/heroes/7/1001?levels=1&userKey=" + key); };
    // Starts a server on a copy of the database with the given log and returns the level found and
    // whether anything was written to stderr. An empty argument writes no log.
    const auto startAgain = [&](const std::string& log) {
        if (!log.empty()) folder.write("killed.db-wal", log);
        const std::string killed = folder.write("killed.db", bytesOf(file));
        testing::internal::CaptureStderr();
        const auto level = Server(killed, [] { return 0; }).look(7).get("Heroes").get("1001").number();
        return std::pair(level, !testing::internal::GetCapturedStderr().empty());
    };
    levelUp();
    // Brings level 1 into the database file itself, so it is what remains when no log can be used.
    // Levels 2 and 3 are then found in the log alone.
    server.save();
    EXPECT_EQ(startAgain(""), std::pair(1l, true)) << "after a proper end, no log is needed";
    levelUp();
    levelUp();
    const std::string log = bytesOf(file + "-wal");
    std::string damaged = log;
    // The last occurrence belongs to the newest change, so level 3 is lost and level 2 remains.
    damaged[damaged.rfind("1001")] ^= 1;
    EXPECT_EQ(startAgain(log), std::pair(3l, false));
    EXPECT_EQ(startAgain(damaged), std::pair(2l, true));
    // Twenty bytes are less than the log's 32-byte head, so none of its changes can be used.
    EXPECT_EQ(startAgain(log.substr(0, 20)), std::pair(1l, true));
    constexpr std::size_t kLogHead = 32, kPage = 24 + 4096;
    // Finds where the last used page entry starts, ignoring zeros at the end of the file. Each
    // entry takes 24 + 4096 = 4120 bytes: with the last nonzero byte at 10000, (10000 - 32) / 4120
    // is 2 and the cut falls at 32 + 2 * 4120 = 8272.
    const std::size_t lastPage = kLogHead + (log.find_last_not_of('\0') - kLogHead) / kPage * kPage;
    EXPECT_EQ(startAgain(log.substr(0, lastPage)), std::pair(2l, true)) << "a whole change is cut off";
}

TEST_F(LocalServer, AFullDiskLosesNothingThatWasSaved)
{
    const std::string name = folder.path("full.db");
    auto full = std::make_unique<Server>(name, [] { return 1000; });
    for (int i = 0; i < 20; ++i) full->answer({"POST", "/test/Session/" + std::to_string(i)});
    full->player(7)["Seen"] = 1;  // to be saved at the end
    const std::string log = bytesOf(name + "-wal");
    {
        // The limit is where the used part of the log ends, so the server meets a full disk while
        // it closes with a change still unsaved.
        const FullDisk disk(log.find_last_not_of('\0'));
        full.reset();
    }
    testing::internal::CaptureStderr();
    EXPECT_EQ(Server(name, [] { return 1000; }).look(7).get("Device").string(), "19");
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
}

TEST_F(LocalServer, ReportsNoDamageWhenKilledWhileItRestartsItsLog)
{
    constexpr std::size_t kLogHead = 32;
    const auto levelUp = [&] { post("/test/heroes/7/1001?levels=1&userKey=" + key); };
    levelUp();
    server.save();
    const std::string earlier = bytesOf(file + "-wal");
    // 20,000 bytes need at least five pages of 4096, so a cut after three page entries falls
    // inside this change.
    server.player(7)["Letter"] = std::string(20'000, 'x');  // fills many pages
    levelUp();
    const std::string later = bytesOf(file + "-wal");
    for (const std::size_t written : {kLogHead, kLogHead + 3 * (24 + 4096)}) {
        // Joins the start of the new log to the rest of the old one, as if the kill came after
        // that many bytes had been overwritten. The std::min keeps substr from throwing when the
        // old log is shorter.
        folder.write("killed.db-wal", later.substr(0, written) + earlier.substr(std::min(written, earlier.size())));
        const std::string killed = folder.write("killed.db", bytesOf(file));
        testing::internal::CaptureStderr();
        // The saved database holds level 1, and the unfinished change must neither count nor be
        // reported as damage.
        EXPECT_EQ(Server(killed, [] { return 0; }).look(7).get("Heroes").get("1001").number(), 1);
        EXPECT_EQ(testing::internal::GetCapturedStderr(), "") << written;
    }
}
