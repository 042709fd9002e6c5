#pragma once

#include "engine/net/WebSocket.h"

#include <deque>
#include <memory>
#include <string>

/// The channel for the game server's push messages. The first message opens it, and on a new connection the login always goes first. After
/// a break, the news that was missed is requested.
class SWebSocket {
public:
    static SWebSocket* getInstance();

    void send(std::string message);
    void send10007();  ///< the login, once per connection
    void heartbeat(float seconds = 0);
    void hangUp();      ///< until the next message; the news missed meanwhile is requested then
    void dailyReset();  ///< closes the connection and forgets the waiting messages

private:
    void connect();
    void flush();
    void receive(const std::string& bytes);

    std::unique_ptr<engine::WebSocket> socket_;
    std::deque<std::string> waiting_;
    bool loginSent_ = false;
    bool missesNews_ = false;  ///< the last connection broke or was hung up, so the next one requests the missed news
};
