#include "server/Listener.h"

#include "tests/EngineTest.h"
#include "tests/RealTime.h"

#include <gmock/gmock.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/resource.h>

#include <condition_variable>
#include <future>

using namespace server;
using namespace std::chrono_literals;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

constexpr std::size_t kLarge = 8 << 20;  // more than fits into a connection's buffers

/// Answers immediately, except "/slow", which waits for the test. A channel that sends "login" belongs to a player.
struct Hall : Service {
    Reply answer(const Request& request) override
    {
        std::unique_lock lock(mutex);
        ++asked;
        if (request.target() == "/slow") opened.wait(lock, [this] { return isOpen; });
        return {200, request.target() == "/large" ? std::string(kLarge, 'x') : "here"};
    }
    void received(const std::shared_ptr<Channel>& channel, const std::string& message) override
    {
        if (message == "login") channel->keep();
        if (message == "slow") std::this_thread::sleep_for(5ms);
        ++heard;
    }
    void closed(const std::shared_ptr<Channel>&) override {}

    void open()
    {
        const std::lock_guard lock(mutex);
        isOpen = true;
        opened.notify_all();
    }

    std::atomic<int> asked = 0, heard = 0;
    std::mutex mutex;
    std::condition_variable opened;
    bool isOpen = false;
};

/// A connection that sends and receives raw bytes.
class Caller {
public:
    explicit Caller(const Listener& listener)
    {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        const std::string address = listener.address();
        place.sin_port = htons(std::uint16_t(std::stoi(address.substr(address.rfind(':') + 1))));
        EXPECT_EQ(connect(socket_, reinterpret_cast<sockaddr*>(&place), sizeof place), 0);
    }
    Caller(Caller&& other) noexcept : socket_(std::exchange(other.socket_, -1)) {}
    Caller& operator=(Caller&& other) noexcept
    {
        std::swap(socket_, other.socket_);
        return *this;
    }
    ~Caller() { close(socket_); }

    void say(std::string_view bytes) const
    {
        while (!bytes.empty()) {
            const ssize_t count = send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
            if (count <= 0) return;
            bytes.remove_prefix(std::size_t(count));
        }
    }
    void get(const std::string& target) const { say("GET " + target + " HTTP/1.1\r\nHost: here\r\n\r\n"); }
    void openChannel() const { say("GET / HTTP/1.1\r\nSec-WebSocket-Key: a\r\n\r\n"); }
    void sayFrame(std::string_view text) const
    {
        say("\x82" + std::string(1, char(0x80 | text.size())) + std::string(4, '\0') + std::string(text));
    }

    /// What arrives within ten seconds; empty if the connection has ended.
    std::string hear() const
    {
        char piece[1000];
        pollfd watched{socket_, POLLIN, 0};
        if (poll(&watched, 1, 10'000) <= 0) return "nothing";
        const ssize_t count = recv(socket_, piece, sizeof piece, 0);
        return {piece, std::size_t(std::max<ssize_t>(count, 0))};
    }

private:
    int socket_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
};

class Listening : public EngineTest {
public:
    Listening()
    {
        rlimit files{};
        getrlimit(RLIMIT_NOFILE, &files);
        files.rlim_cur = files.rlim_max;
        setrlimit(RLIMIT_NOFILE, &files);
    }
    ~Listening() override { hall.open(); }

    std::vector<Caller> crowd(int count, const std::function<void(Caller&)>& act)
    {
        std::vector<Caller> callers;
        for (int i = 0; i < count; ++i) act(callers.emplace_back(*listener));
        return callers;
    }

    Hall hall;
    std::unique_ptr<Listener> listener = Listener::open(hall, {});
};

}  // namespace

TEST_F(Listening, ChannelsWithoutALoginMakeRoomForPlayers)
{
    const Caller player(*listener);
    player.openChannel();
    EXPECT_THAT(player.hear(), HasSubstr("101"));
    player.sayFrame("login");
    ASSERT_TRUE(waitUntil([&] { return hall.heard > 0; }));

    const auto strangers = crowd(300, [](const Caller& caller) {
        caller.openChannel();
        EXPECT_THAT(caller.hear(), HasSubstr("101"));
    });
    for (int i = 0; i < 10; ++i) {
        const Caller honest(*listener);
        const auto more = crowd(10, [](const Caller& caller) { caller.openChannel(); });
        honest.get("/");
        EXPECT_THAT(honest.hear(), HasSubstr("here"));
    }
    player.sayFrame("\x01");
    player.say("\x89\x80" + std::string(4, '\0'));  // a ping
    EXPECT_THAT(player.hear(), StartsWith("\x8A")) << "the channel is still there";
}

TEST_F(Listening, ANewClientDoesNotWaitForTheRequestsOfOthers)
{
    const auto slow = crowd(256, [](const Caller& caller) { caller.get("/slow"); });
    ASSERT_TRUE(waitUntil([&] { return hall.asked == 256; }));
    const Caller newcomer(*listener);
    newcomer.get("/");
    EXPECT_THAT(newcomer.hear(), HasSubstr("here"));
    hall.open();
    for (const Caller& patient : slow) EXPECT_THAT(patient.hear(), HasSubstr("here"));
}

TEST_F(Listening, ABusyClientMustLeaveWhenOthersAreWaiting)
{
    auto busy = crowd(256, [](const Caller&) {});
    auto newcomer = std::async(std::launch::async, [&] {
        const Caller caller(*listener);
        caller.get("/");
        return caller.hear();
    });
    while (newcomer.wait_for(0s) != std::future_status::ready) {
        std::erase_if(busy, [](const Caller& caller) {
            caller.get("/");
            const std::string answer = caller.hear();
            EXPECT_THAT(answer, HasSubstr("here")) << "no connection is cut";
            return answer.find("Connection: close") != answer.npos;
        });
        ASSERT_GT(busy.size(), 200u);
    }
    EXPECT_THAT(newcomer.get(), HasSubstr("here"));
}

TEST_F(Listening, ASlowClientGetsALargeAnswerCompletely)
{
    const Caller slow(*listener);
    slow.get("/large");
    const auto others = crowd(255, [](const Caller& caller) { caller.get("/slow"); });
    ASSERT_TRUE(waitUntil([&] { return hall.asked == 256; }));
    std::this_thread::sleep_for(3200ms);
    const Caller newcomer(*listener);
    newcomer.get("/");
    EXPECT_THAT(newcomer.hear(), HasSubstr("here"));

    std::size_t taken = 0;
    for (std::string piece = "first"; !piece.empty() && taken < kLarge; taken += piece.size()) piece = slow.hear();
    EXPECT_GE(taken, kLarge);
}

TEST_F(Listening, InvalidRequestsAreRefusedWithAReason)
{
    const std::pair<std::string, const char*> requests[] = {
        {"POST / HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n2\r\nhi\r\n0\r\n\r\n", "411"},
        {"GET / HTTP/1.1\r\nCookie: " + std::string(70'000, 'x') + "\r\n\r\n", "431"},
        {"POST / HTTP/1.1\r\nContent-Length: 5000000\r\n\r\n" + std::string(5'000'000, 'x'), "413"},
        {"hello\r\n\r\n", "400"},
        {"GET / HTTP/1.1\r\nOrigin: https://evil.example\r\n\r\n", "403"},
    };
    for (const auto& [request, status] : requests) {
        const Caller caller(*listener);
        caller.say(request);
        EXPECT_THAT(caller.hear(), StartsWith(std::string("HTTP/1.1 ") + status));
    }
}

TEST_F(Listening, NoPartOfABodyIsTakenForAnotherRequest)
{
    const std::string inner = "GET /inner HTTP/1.1\r\n\r\n";
    const std::string size = std::to_string(inner.size());
    const std::string lengths[] = {
        "Content-Length: 0\r\nContent-Length: " + size,
        "Content-Length : " + size,
        " Content-Length: " + size,
        "Content-Length: +" + size,
        "Content-Length: 0x1b",
        "Content-Length:\t" + size,
        "X: 1\nContent-Length: " + size,
        "Content-Length: 0," + size,
        "Content-Length: -1",
        "Content-Length:",
        "transfer-encoding:",
        "Transfer-Encoding : chunked",
    };
    for (const std::string& length : lengths) {
        const Caller caller(*listener);
        caller.say("POST / HTTP/1.1\r\n" + length + "\r\n\r\n" + inner);
        EXPECT_THAT(caller.hear(), StartsWith("HTTP/1.1 4")) << length;
        EXPECT_EQ(caller.hear(), "") << length;
    }
    EXPECT_EQ(hall.asked, 0);
}

TEST_F(Listening, ItEndsWithoutAnsweringTheRestOfAFlood)
{
    const Caller flood(*listener);
    flood.openChannel();
    for (int i = 0; i < 4000; ++i) flood.sayFrame("slow");
    ASSERT_TRUE(waitUntil([&] { return hall.heard > 0; }));
    listener.reset();
    EXPECT_LT(hall.heard, 2000);
}
