#pragma once

#include "engine/net/Download.h"
#include "engine/net/Http.h"
#include "engine/net/WebSocket.h"

namespace engine {

/// What carries requests, connections and downloads: the network, or a server inside the program.
class Transport {
public:
    virtual ~Transport() = default;
    virtual void send(const HttpRequest& request, bool inTurn, Callback<void(const HttpAnswer&)> done) = 0;
    virtual std::unique_ptr<WebSocket> connect(const std::string& address) = 0;
    virtual std::unique_ptr<Download> download(const std::string& address, const std::string& target, bool resume) = 0;
    virtual int pending() const = 0;

    static void use(std::unique_ptr<Transport> transport);   ///< the network unless told otherwise
    static Transport& current();
};

}  // namespace engine
