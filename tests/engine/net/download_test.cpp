#include "tests/engine/net/NetTest.h"

using namespace engine;
using Result = Download::Result;

namespace {

std::string pattern(std::size_t size)
{
    std::string bytes;
    for (int i = 0; bytes.size() < size; ++i) bytes += toText(i);
    return bytes.substr(0, size);
}

const std::string kPack = pattern(400'000);

/// The files on the server.
const TemporaryFolder published;
const std::string kFile = published.write("pack", kPack);

server::Reply wholePack(const server::Request& request) { return server::fileReply(request, kFile); }

}  // namespace

TEST_P(EitherTransport, ADownloadReportsItsProgressAtMostOncePerFrame)
{
    service.answerWith(wholePack);
    const auto download = Download::start(listener->address() + "/pack", "new/folder/pack.zip");
    std::set<std::int64_t> moments;
    std::int64_t last = 0;
    download->onProgress = [&](std::int64_t received, std::int64_t total) {
        EXPECT_TRUE(moments.insert(Clock::now()).second);
        EXPECT_EQ(total, 400'000);
        last = received;
    };
    EXPECT_TRUE(waitUntil([] { return HttpClient::pending() == 0; }));
    EXPECT_EQ(last, 400'000);
    EXPECT_TRUE(fileContent("new/folder/pack.zip") == kPack);
}

TEST_P(EitherTransport, AFailedDownloadSaysWhyAndKeepsTheOldFile)
{
    folder.write("pack.zip", "old");
    const std::pair<server::Reply, Result> cases[] = {
        {{404, "no such file"}, Result::Status},
        {{.body = kPack, .cut = true}, Result::Network},
        {{0}, Result::Network},
        {{206, "end", {"Content-Range: bytes 7-9/10"}}, Result::Damaged},
    };
    for (const auto& [reply, result] : cases) {
        service.answerWith(reply);
        EXPECT_EQ(download(listener->address(), "pack.zip"), result);
        EXPECT_EQ(fileContent("pack.zip"), "old");
        EXPECT_FALSE(Files::exists(folder.path("pack.zip.part")));
    }

    service.answerWith(wholePack);
    EXPECT_EQ(download(listener->address(), "../outside.zip"), Result::DiskFull);
    std::filesystem::create_symlink("/dev/full", folder.path("pack.zip.part"));
    EXPECT_EQ(download(listener->address(), "pack.zip"), Result::DiskFull);
    EXPECT_EQ(fileContent("pack.zip"), "old");
}

TEST_P(EitherTransport, AnInterruptedDownloadContinuesWhereItStopped)
{
    service.answerWith({.body = kPack, .cut = true});
    EXPECT_EQ(download(listener->address(), "pack.zip", true), Result::Network);
    service.answerWith(wholePack);
    EXPECT_EQ(download(listener->address(), "pack.zip", true), Result::Done);
    EXPECT_EQ(service.requests().back().header("Range"), "bytes=200000-");
    EXPECT_TRUE(fileContent("pack.zip") == kPack);

    folder.write("longer.zip.part", kPack + "more than there is");
    EXPECT_EQ(download(listener->address(), "longer.zip", true), Result::Done);
    EXPECT_TRUE(fileContent("longer.zip") == kPack);

    folder.write("odd.zip.part", "stale");
    service.answerWith({206, "end", {"Content-Range: bytes 7-9/10"}});
    EXPECT_EQ(download(listener->address(), "odd.zip", true), Result::Damaged);
    service.answerWith(wholePack);
    EXPECT_EQ(download(listener->address(), "odd.zip", true), Result::Done);
    EXPECT_TRUE(fileContent("odd.zip") == kPack) << "a damaged download isn't continued";

    folder.write("anew.zip.part", "stale");
    service.answerWith({200, "a server without ranges"});
    EXPECT_EQ(download(listener->address(), "anew.zip", true), Result::Done);
    EXPECT_EQ(fileContent("anew.zip"), "a server without ranges");
}

TEST_P(EitherTransport, ACancelledDownloadDoesNotDisturbTheNextOne)
{
    service.answerWith({.body = "first", .delay = 10});
    auto first = Download::start(listener->address(), "pack.zip");
    first->onEnd = [](Result) { ADD_FAILURE() << "a cancelled download has reported"; };
    EXPECT_TRUE(waitUntil([&] { return service.requests().size() == 1; }));
    first.reset();
    EXPECT_EQ(HttpClient::pending(), 0);

    service.answerWith({200, "second"});
    EXPECT_EQ(download(listener->address(), "pack.zip"), Result::Done);
    play(11);
    EXPECT_EQ(fileContent("pack.zip"), "second");
}

TEST_F(NetTest, ADownloadThatIsMuchTooSlowIsGivenUp)
{
    constexpr const char* kHead = "HTTP/1.1 200 OK\r\nContent-Length: 100000\r\n\r\n";
    const LocalSocket gate;
    const std::jthread drip([&gate] {
        const int client = gate.accept();
        const std::string begin = kHead + std::string(20'000, 'x');
        ssize_t sent = send(client, begin.data(), begin.size(), MSG_NOSIGNAL);
        for (int drops = 0; sent > 0 && drops < 1000; ++drops) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            sent = send(client, "x", 1, MSG_NOSIGNAL);
        }
        close(client);
    });
    HttpClient::setTimeouts(15, 0.3);
    const auto start = std::chrono::steady_clock::now();
    EXPECT_EQ(download(format("http://127.0.0.1:%d/", gate.port()), "file"), Result::Network);
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(8));
}

TEST_F(NetTest, ADownloadFollowsFiveRedirects)
{
    service.answerWith([](const server::Request& request) {
        const int left = toInt(request.target().substr(1));
        return left == 0 ? server::Reply{200, "there"} : server::Reply{302, "moved", {format("Location: /%d", left - 1)}};
    });
    EXPECT_EQ(download(listener->address() + "/6", "file"), Result::Status);
    EXPECT_EQ(download(listener->address() + "/5", "file"), Result::Done);
    EXPECT_EQ(fileContent("file"), "there");
}
