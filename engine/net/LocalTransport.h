#pragma once

#include "engine/net/Transport.h"

namespace engine {

/// An answer from the server inside the program. It can be delayed, in game time.
struct LocalAnswer {
    HttpAnswer answer;
    double delay = 0;
    bool truncated = false;  ///< cut in the middle
};

/// The other end of a connection inside the program.
class LocalPeer {
public:
    virtual ~LocalPeer() = default;
    virtual void send(const std::string& bytes) = 0;  ///< to the game
    virtual void drop() = 0;                          ///< cuts the connection
};

/// The server's side, as functions that are set by the program around the game.
struct LocalServerFunctions {
    Callback<LocalAnswer(const HttpRequest&)> answer;
    Callback<bool(const std::string& address, std::shared_ptr<LocalPeer> peer)> opened;  ///< false refuses the connection
    Callback<void(LocalPeer& peer, const std::string& bytes)> received;
    Callback<void(LocalPeer& peer)> closed;

    /// How many seconds the next request, answer or message takes to arrive. Requests may overtake each other, as on a network, but
    /// messages on a connection keep their order. Without this function, everything arrives immediately.
    Callback<double()> travel;
};

/// Passes everything to functions of the program, on the main thread, in the order of sending. So runs are exactly repeatable.
class LocalTransport : public Transport {
public:
    explicit LocalTransport(LocalServerFunctions server);
    ~LocalTransport() override;
    std::unique_ptr<WebSocket> connect(const std::string& address) override;

private:
    void start(const HttpRequest& request, Callback<void(const HttpAnswer&)> ended) override;
    void fetch(const std::string& address, const std::string& target, bool resume, std::shared_ptr<net::DownloadReports> reports) override;

    class Connection;
    class Socket;
    struct State;
    std::shared_ptr<State> state_;
};

}  // namespace engine
