#pragma once

#include "engine/net/WebSocket.h"

#include <deque>
#include <memory>
#include <string>

/// The channel on which the game server speaks unasked. The first message opens it; the login always
/// goes ahead of everything else on a new connection. What the server has told while it was broken is asked for.
class SWebSocket {
public:
    static SWebSocket* getInstance();

    void send(std::string message);
    void send10007();  ///< the login, once for each connection
    void heartbeat(float seconds = 0);
    void hangUp();      ///< until the next message: what is told meanwhile is asked for then
    void dailyReset();  ///< closes the connection and forgets what still waits

private:
    void connect();
    void flush();
    void receive(const std::string& bytes);

    std::unique_ptr<engine::WebSocket> socket_;
    std::deque<std::string> waiting_;
    bool loginSent_ = false;
    bool missesNews_ = false;  ///< the last connection broke or was hung up: the next one asks for what was told meanwhile
};
