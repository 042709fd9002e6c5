#include "bench/Bench.h"
#include "engine/net/Download.h"
#include "engine/net/Http.h"
#include "engine/net/WebSocket.h"
#include "engine/scene/Director.h"
#include "engine/storage/Files.h"
#include "engine/storage/Pack.h"
#include "server/Listener.h"
#include "server/Server.h"
#include "server/Staff.h"
#include "tests/TemporaryFolder.h"

#include <zip.h>

#include <thread>

using namespace engine;

namespace {

void runUntil(const std::function<bool()>& reached)
{
    while (!reached()) {
        Director::step(1.0 / 60);
        std::this_thread::yield();
    }
}

/// Answers everything with the same bytes, and echoes messages.
struct Mirror : server::Service {
    explicit Mirror(std::size_t size) : content(size, 'x') {}

    server::Reply answer(const server::Request&) override { return {200, content}; }
    void received(const std::shared_ptr<server::Channel>& channel, const std::string& message) override { channel->send(message); }
    void closed(const std::shared_ptr<server::Channel>&) override {}

    void post() const { HttpClient::send({HttpRequest::Method::Post, listener->address(), {}, "", "bench"}, {}); }

    std::string content;
    std::unique_ptr<server::Listener> listener = server::Listener::open(*this, {});
};

void awaitAnswers()
{
    runUntil([] { return HttpClient::pending() == 0; });
}

const bench::Figure chain("15 requests one after another, over a socket", 30, "ms", [] {
    const Mirror mirror(2000);
    return bench::milliseconds([&] {
        for (int i = 0; i < 15; ++i) {
            mirror.post();
            awaitAnswers();
        }
    });
});

const bench::Figure sideBySide("20 requests side by side, over a socket", 30, "ms", [] {
    const Mirror mirror(2000);
    return bench::milliseconds([&] {
        for (int i = 0; i < 20; ++i) mirror.post();
        awaitAnswers();
    });
});

const bench::Figure echo("WebSocket opened, one message there and back", 10, "ms", [] {
    const Mirror mirror(0);
    return bench::milliseconds([&] {
        bool heard = false;
        const auto socket = WebSocket::connect(mirror.listener->address());
        socket->onOpen = [&] { socket->send("hello"); };
        socket->onMessage = [&](const std::string&) { heard = true; };
        runUntil([&] { return heard; });
    });
});

const bench::Figure download("download of 50 MB, over a socket", 1000, "ms", [] {
    const TemporaryFolder folder;
    Files::setWritablePath(folder.path());
    const Mirror mirror(50 << 20);
    return 1e3 * bench::secondsOnce([&] {
               const auto download = Download::start(mirror.listener->address(), "pack.zip");
               awaitAnswers();
           });
});

const bench::Figure install("pack of 1,000 files and 20 MB installed", 2000, "ms", [] {
    const TemporaryFolder folder;
    Files::setWritablePath(folder.path());
    std::string content;
    for (int i = 0; content.size() < 20'000; ++i) content += toText(i * 7919);
    zip_t* archive = zip_open(folder.path("pack.zip").c_str(), ZIP_CREATE, nullptr);
    for (int i = 0; i < 1000; ++i) {
        zip_file_add(archive, format("res/%d/%d.png", i / 50, i).c_str(), zip_source_buffer(archive, content.data(), content.size(), 0), 0);
    }
    zip_close(archive);
    return 1e3 * bench::secondsOnce([] {
               Pack::install("pack.zip", "Resources", [](Pack::Result result) {
                   if (result != Pack::Result::Installed) std::abort();
               });
               runUntil([] { return Pack::pending() == 0; });
           });
});

/// Measures the local server with its state in a file, and a player who is logged in.
double localServerTakes(const std::string& path, int otherPlayers = 0)
{
    const TemporaryFolder folder;
    std::int64_t now = 1'700'000'000;
    server::Server server(folder.path("server.db"), [&] { return ++now; });
    server.answer({"POST", "/api/User/Infos/Create/2/phone"});
    for (int id = 2000; id < 2000 + otherPlayers; ++id) server.player(id) = server.player(1001);
    server.save();
    const server::Request request = {"POST", path + "?userKey=" + server.openSession(1001), "{}"};
    return bench::milliseconds([&] { server.answer(request); });
}

const bench::Figure change("local server: a change, saved", 2, "ms", [] { return localServerTakes("/api/User/Infos/Login/1001"); });
const bench::Figure crowded("local server: the same among 1,000 players", 2, "ms",
                            [] { return localServerTakes("/api/User/Infos/Login/1001", 1000); });
/// Every player has come far, and takes part in the league and a race.
double rankingsTake()
{
    server::Server server("", [] { return std::int64_t(1'700'000'000); });
    const auto post = [&](const std::string& target) { server.answer({"POST", target + "?userKey=" + server.openSession(1001), "{}"}); };
    server.setWelcome({server::savedPlayer("late").value_or("") + ";set_league,1500"});
    server.answer({"POST", "/api/User/Infos/Create/2/phone"});
    post("/api/User/RankEvents/join/1001/1");
    for (int id = 2000; id < 3000; ++id) {
        server.player(id) = server.player(1001);
        server.common()["Accounts"][id] = id;
        server.common()["League"]["Players"].add(id);
    }
    return bench::milliseconds([&] {
        for (const char* ranking : {"/api/Resource/PvPBattleLeagueEvents/1/?pageNo=1", "/api/Resource/RankEventDatas/1/1?pageNo=1"})
            server.answer({"GET", ranking});
    });
}
const bench::Figure rankings("local server: both rankings of 1,000 full players", 10, "ms", rankingsTake);

const bench::Figure snapshot("local server: the snapshot after the login", 5, "ms", [] { return localServerTakes("/erl/cmd/1001/10011"); });

}  // namespace
