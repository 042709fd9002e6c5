#pragma once

#include "server/Server.h"

#include <string>
#include <vector>

/// What joins a game that will be killed to the test that kills it. Each runs in a process of its own.
namespace kills {

using Texts = std::vector<std::string>;

/// One end of it, which carries lists of texts.
class Line {
public:
    explicit Line(int socket) : socket_(socket) {}
    ~Line();
    Line(const Line&) = delete;
    Line& operator=(const Line&) = delete;

    bool send(const Texts& texts) const;  ///< false when the other end has gone
    Texts receive() const;                ///< waits; empty when the other end has gone

private:
    bool read(void* bytes, std::size_t count) const;

    int socket_;
};

/// The game's view of a server that lives on when the game is killed: it is in the test's process.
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

/// The test's side of the same.
class ServerHere {
public:
    explicit ServerHere(server::Server& server) : server_(server) {}

    Texts answer(const Texts& message);  ///< to a text of the above; nothing for any other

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
