#pragma once

#include "engine/net/Reports.h"

#include <future>
#include <vector>

namespace engine::net {

class LwsConnection;

/// WebSockets over the network. Each has its own thread, because name lookups block it.
class LwsSockets {
public:
    ~LwsSockets();  ///< waits less than a second for the threads
    std::unique_ptr<WebSocket> connect(const std::string& address, Lifetime transport);

private:
    struct Running {
        std::weak_ptr<LwsConnection> connection;
        std::future<void> ended;
    };

    std::vector<Running> running_;
};

}  // namespace engine::net
