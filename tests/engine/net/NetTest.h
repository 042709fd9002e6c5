#pragma once

#include "desktop/LocalServer.h"
#include "engine/net/NetTransport.h"
#include "engine/net/Settings.h"
#include "engine/storage/Files.h"
#include "server/Listener.h"
#include "tests/LocalSocket.h"
#include "tests/RealTime.h"
#include "tests/TemporaryFolder.h"

/// A server that is controlled by the test, and records what it receives.
class ScriptedService : public server::Service {
public:
    using Script = std::function<server::Reply(const server::Request&)>;

    void answerWith(Script script)
    {
        const std::lock_guard lock(mutex_);
        script_ = std::move(script);
    }
    void answerWith(const server::Reply& reply)
    {
        answerWith([reply](const server::Request&) { return reply; });
    }

    std::vector<server::Request> requests() const
    {
        const std::lock_guard lock(mutex_);
        return requests_;
    }
    int closedChannels() const { return closedChannels_; }

    server::Reply answer(const server::Request& request) override
    {
        const std::lock_guard lock(mutex_);
        requests_.push_back(request);
        return script_(request);
    }

    /// Echoes everything except a few commands.
    void received(const std::shared_ptr<server::Channel>& channel, const std::string& message) override
    {
        if (message == "drop") return channel->drop();
        if (message == "close") return channel->close();
        if (message == "twice") channel->send(message);
        channel->send(message == "flood" ? std::string(engine::net::kLargestMessage + 1, 'x') : message);
    }
    void closed(const std::shared_ptr<server::Channel>&) override { ++closedChannels_; }

private:
    mutable std::mutex mutex_;
    Script script_ = [](const server::Request&) { return server::Reply(); };
    std::vector<server::Request> requests_;
    std::atomic<int> closedChannels_ = 0;
};

/// The engine and a scripted server, with a real socket between them unless useLocalTransport() is called.
class NetTest : public EngineTest {
public:
    NetTest()
    {
        engine::Files::setWritablePath(folder.path());
        engine::Transport::use(std::make_unique<engine::NetTransport>());
    }
    ~NetTest() override
    {
        engine::Transport::use(nullptr);
        engine::net::settings() = {};
    }

    void useLocalTransport() { engine::Transport::use(std::make_unique<engine::LocalTransport>(desktop::localServer(service))); }

    engine::HttpRequest request(const std::string& target, engine::HttpRequest::Method method = engine::HttpRequest::Method::Get) const
    {
        return {method, listener->address() + target, {}, "", "test"};
    }

    static engine::HttpAnswer ask(const engine::HttpRequest& request)
    {
        const auto answer = std::make_shared<std::optional<engine::HttpAnswer>>();
        engine::HttpClient::send(request, [answer](const engine::HttpAnswer& arrived) { *answer = arrived; });
        EXPECT_FALSE(*answer) << "callbacks never run inside the call";
        EXPECT_TRUE(waitUntil([&] { return answer->has_value(); }));
        return answer->value_or(engine::HttpAnswer());
    }

    static engine::Download::Result download(const std::string& address, const std::string& target, bool resume = false)
    {
        std::optional<engine::Download::Result> result;
        auto download = engine::Download::start(address, target, resume);
        download->onEnd = [&](engine::Download::Result end) {
            download.reset();
            result = end;
        };
        EXPECT_TRUE(waitUntil([&] { return result.has_value(); }));
        return result.value_or(engine::Download::Result::Network);
    }

    std::string fileContent(const std::string& name) const { return engine::Files::readText(folder.path(name)); }

    TemporaryFolder folder;
    ScriptedService service;
    std::unique_ptr<server::Listener> listener = server::Listener::open(service, {});
};

/// Runs each test over the network, and again inside the program.
class EitherTransport : public NetTest, public testing::WithParamInterface<std::string> {
public:
    EitherTransport()
    {
        if (GetParam() == "local") useLocalTransport();
    }
};

/// A WebSocket that records its callbacks.
struct WatchedSocket {
    explicit WatchedSocket(const std::string& address) : socket(engine::WebSocket::connect(address))
    {
        socket->onOpen = [this] { reports.push_back("open"); };
        socket->onMessage = [this](const std::string& bytes) { reports.push_back(bytes); };
        socket->onClose = [this] { end("closed"); };
        socket->onError = [this] { end("error"); };
    }

    void end(const char* how)
    {
        socket.reset();  // like the game
        reports.push_back(how);
    }

    bool hears(std::size_t count)
    {
        return waitUntil([&] { return reports.size() >= count; });
    }

    std::unique_ptr<engine::WebSocket> socket;
    std::vector<std::string> reports;
};
