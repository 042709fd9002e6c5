#pragma once

#include "server/Server.h"

#include <string>
#include <vector>

/// The connection between a game that will be killed and the test that kills it. Each has its own process.
namespace kills {

using Texts = std::vector<std::string>;

/// One end of the connection, which sends and receives lists of texts.
class Line {
public:
    explicit Line(int socket) : socket_(socket) {}
    ~Line();
    Line(const Line&) = delete;
    Line& operator=(const Line&) = delete;

    bool send(const Texts& texts) const;  ///< false if the other end has gone
    Texts receive() const;                ///< waits; empty if the other end has gone

private:
    bool read(void* bytes, std::size_t count) const;

    int socket_;
};

/// For the game: a server in the test's process, which continues when the game is killed.
class ServerElsewhere : public server::Service {
public:
    explicit ServerElsewhere(const Line& line) : line_(line) {}

    server::Reply answer(const server::Request& request) override;
    void received(const std::shared_ptr<server::Channel>& channel, const std::string& message) override;
    void closed(const std::shared_ptr<server::Channel>& channel) override;

private:
    void deliver(std::span<const std::string> pushes) const;

    const Line& line_;
    std::shared_ptr<server::Channel> channel_;
};

/// For the test: the other side of that server.
class ServerHere {
public:
    explicit ServerHere(server::Server& server) : server_(server) {}

    Texts answer(const Texts& message);  ///< to a message from ServerElsewhere; empty for any other

private:
    struct Pushes : server::Channel {
        void send(const std::string& bytes) override { waiting.push_back(bytes); }
        void drop() override {}
        Texts waiting;
    };

    server::Server& server_;
    std::shared_ptr<Pushes> pushes_ = std::make_shared<Pushes>();
};

}  // namespace kills
