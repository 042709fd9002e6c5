#include "tests/engine/net/NetTest.h"

#include <future>

using namespace engine;
using testing::ElementsAre;

TEST_P(EitherTransport, MessagesArriveCompletelyAndInOrder)
{
    WatchedSocket watched(listener->address() + "/erl/ws");
    ASSERT_TRUE(watched.hears(1));
    EXPECT_EQ(watched.socket->state(), WebSocket::State::Open);

    std::string large(200'000, 'a');
    for (std::size_t i = 0; i < large.size(); i += 97) large[i] = char(i);
    const std::vector<std::string> expected = {"open", "first", large, std::string("\0\xFF", 2), std::string(300, 'b')};
    for (std::size_t i = 1; i < expected.size(); ++i) EXPECT_TRUE(watched.socket->send(expected[i]));
    EXPECT_TRUE(watched.hears(expected.size()));
    EXPECT_TRUE(watched.reports == expected);
}

TEST_P(EitherTransport, AConnectionThatIsLostOrFloodedEndsWithOneError)
{
    for (const char* order : {"drop", "flood"}) {
        WatchedSocket watched(listener->address());
        ASSERT_TRUE(watched.hears(1));
        watched.socket->send(order);
        EXPECT_TRUE(watched.hears(2));
        EXPECT_TRUE(watched.reports == std::vector<std::string>({"open", "error"})) << order;
    }
    EXPECT_TRUE(waitUntil([&] { return service.closedChannels() == 2; }));
}

TEST_P(EitherTransport, ASocketThatHasGoneReportsNothingMore)
{
    WatchedSocket watched(listener->address());
    ASSERT_TRUE(watched.hears(1));
    watched.socket->onMessage = [&](const std::string&) { watched.end("deleted"); };
    watched.socket->send("twice");
    EXPECT_TRUE(waitUntil([&] { return service.closedChannels() == 1; }));

    WatchedSocket closedEarly(listener->address());
    closedEarly.socket->close();
    EXPECT_FALSE(closedEarly.socket->send("lost"));
    EXPECT_TRUE(waitUntil([&] { return closedEarly.socket->state() == WebSocket::State::Closed; }));
    frames(2);
    EXPECT_THAT(watched.reports, ElementsAre("open", "deleted"));
    EXPECT_THAT(closedEarly.reports, ElementsAre());
}

TEST_F(NetTest, AConnectionClosedByTheServerIsNotAnError)
{
    WatchedSocket watched(listener->address());
    ASSERT_TRUE(watched.hears(1));
    watched.socket->send("close");
    EXPECT_TRUE(watched.hears(2));
    EXPECT_THAT(watched.reports, ElementsAre("open", "closed"));
}

TEST_F(NetTest, AConnectionStaysOpenWhileTheServerAnswersPings)
{
    struct Hanging : ScriptedService {
        void received(const std::shared_ptr<server::Channel>&, const std::string&) override { released.get_future().wait(); }
        std::promise<void> released;
    } hanging;
    const auto hangingListener = server::Listener::open(hanging, {});
    net::settings().silenceSeconds = 0.05;
    net::settings().pongSeconds = 1.5;

    WatchedSocket alive(listener->address());
    ASSERT_TRUE(alive.hears(1));
    net::settings().silenceSeconds = 0.5;
    WatchedSocket givenUp(hangingListener->address());
    ASSERT_TRUE(givenUp.hears(1));
    givenUp.socket->send("hang");
    EXPECT_TRUE(givenUp.hears(2));
    hanging.released.set_value();

    EXPECT_THAT(givenUp.reports, ElementsAre("open", "closed"));
    EXPECT_THAT(alive.reports, ElementsAre("open"));
}

TEST_F(NetTest, AConnectionThatIsNeverAcceptedIsGivenUp)
{
    const LocalSocket deaf;
    HttpClient::setTimeouts(0.2, 20);

    WatchedSocket watched(format("ws://127.0.0.1:%d/", deaf.port()));
    EXPECT_FALSE(watched.socket->send("too early"));
    EXPECT_TRUE(watched.hears(1));
    EXPECT_THAT(watched.reports, ElementsAre("error"));
}
