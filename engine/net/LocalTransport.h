#pragma once

#include "engine/net/Transport.h"

namespace engine {

/// An answer of the server inside the program. It may be late by game seconds.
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
    virtual void drop() = 0;                          ///< the connection breaks
};

/// The server's side, as plain functions: the program that plays the game fills them.
struct LocalServerFunctions {
    Callback<LocalAnswer(const HttpRequest&)> answer;
    Callback<bool(const std::string& address, std::shared_ptr<LocalPeer> peer)> opened;  ///< false refuses the connection
    Callback<void(LocalPeer& peer, const std::string& bytes)> received;
    Callback<void(LocalPeer& peer)> closed;

    /// How many seconds the next request, answer or message is on its way. Requests may overtake one another, as on a network; what one
    /// connection carries stays in its order. Without this, everything arrives at once.
    Callback<double()> travel;
};

/// Hands everything to functions of the program, on the main thread, in order of sending: runs without a window repeat exactly.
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
