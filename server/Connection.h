#pragma once

#include "server/Service.h"
#include "server/Wire.h"

#include <atomic>
#include <mutex>

namespace server {

/// Speaks with one client: request after request, or as a WebSocket once one of them asks for it.
class Connection : public Channel, public std::enable_shared_from_this<Connection> {
public:
    Connection(int socket, Service& service) : wire_(socket), service_(service) {}

    void serve(ssl_ctx_st* encryption);  ///< returns when the connection has ended
    bool isChannel() const { return isChannel_; }

    void send(const std::string& bytes) override;
    void drop() override { wire_.cut(); }
    void close() override;

private:
    bool readRequest(std::string_view scheme, Request& request);
    bool writeReply(const Reply& reply);

    void serveChannel(const std::string& key);
    bool readFrame(std::string& message);
    bool writeWaitingFrames();
    void enqueue(std::string frame);

    Wire wire_;
    Service& service_;
    std::atomic<bool> isChannel_ = false;
    std::mutex mutex_;
    std::string waitingFrames_;
};

}  // namespace server
